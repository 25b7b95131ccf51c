import { CHAPTERS_TO_OPEN } from "../stages";

export default [{ name: "ArriveAtTheDesignated_ChapterNum", valueArray: CHAPTERS_TO_OPEN }];
