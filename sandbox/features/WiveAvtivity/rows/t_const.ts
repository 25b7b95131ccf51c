/*
 * Puts the chapters that open the event's window into the constants.
 */
import { CHAPTERS_TO_OPEN } from "../birthdayEventStages";

export default [{ name: "ArriveAtTheDesignated_ChapterNum", valueArray: CHAPTERS_TO_OPEN }];
