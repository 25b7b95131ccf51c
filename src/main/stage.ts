import { Stage } from "#engine";
import { AppConfig } from "./AppConfig";

/** The one screen of the client. */
export const stage = new Stage(...AppConfig.designSize);
