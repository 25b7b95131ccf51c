import { Stage } from "#engine";
import { AppConfig } from "./AppConfig";

/** The client's only one. */
export const stage = new Stage(...AppConfig.designSize);
