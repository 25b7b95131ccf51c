/*
 * Publishes SDKMain through the engine and declares its type globally.
 */
import { publish } from "#engine";
import { SDKMain } from "./SDKMain";

declare global {
  interface PublishedClasses {
    SDKMain: typeof SDKMain;
  }
}

publish({ SDKMain });
