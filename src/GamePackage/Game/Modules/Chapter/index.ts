import { registerFeature } from "#game";
import { ChapterModel } from "./ChapterModel";

registerFeature({ models: { ChapterModel } });
