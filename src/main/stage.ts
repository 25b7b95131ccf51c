import { Stage } from "#engine";
import { AppConfig } from "./AppConfig";

/** The client's only stage: canvas, scene and input. */
export const stage = new Stage(...AppConfig.designSize);
