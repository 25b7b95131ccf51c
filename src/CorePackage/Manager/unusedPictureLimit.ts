import { host } from "#host";

/** More than any screen uses, so that it never affects the last two that were closed. */
const MAX_MEGABYTES = 30;

/**
 * Decoded pictures that only closed screens use are freed beyond this limit, first those of the screens that closed
 * longest ago. It applies separately to UI packages and to other files. Hosts that warn when memory runs low need none.
 */
export const maxUnusedMegabytes = () =>
  host.app?.onMemoryWarning ? Number.POSITIVE_INFINITY : MAX_MEGABYTES;
