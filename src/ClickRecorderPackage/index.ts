/*
 * Exports the package's classes and publishes `ClickRecorder` under the name
 * `ClickRecorderManager`.
 */
import { publish } from "#engine";
import { ClickRecorder } from "./ClickRecorder";

export { AbstractDumper } from "./AbstractDumper";
export { ZoroMain } from "./ZoroMain";
export { ClickRecorder };

publish({ ClickRecorderManager: ClickRecorder });
