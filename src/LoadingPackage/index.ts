/*
 * Loading this module hands `LoadingMain` to the engine's `publish`.
 */
import { publish } from "#engine";
import { LoadingMain } from "./LoadingMain";

publish({ LoadingMain });
