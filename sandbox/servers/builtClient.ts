import type { RequestListener, Server } from "node:http";
import { filesInMemory } from "./fileResponse";
import type { OriginCheck } from "./OriginCheck";
import { textResponse } from "./requestAndResponse";
import { sendResponse } from "./sendResponse";

const PAGE_FILE = "index.html";

/** Serves the client's own files to browsers: page, scripts and styles. */
export interface Page {
  (server: Server, originCheck: OriginCheck): RequestListener | Promise<RequestListener>;
  version?(): string;
  /** Stops what serves the page, such as the development server with its connections to browsers. */
  close?(): Promise<void>;
}

/** Later builds into this folder don't change what is served. */
export function builtClient(folder: string): Page {
  const files = filesInMemory(folder);
  const page: Page = () => (request, response) => {
    const path = request.url!.slice(1).split("?")[0] || PAGE_FILE;
    const found = files.get(path) ?? textResponse(404, "no such file");
    sendResponse(request, response, found).catch(() => response.destroy());
  };
  // The page names some scripts, and these name the others. The names contain hashes, so the page changes with any
  // script.
  page.version = () => files.get(PAGE_FILE)?.tag ?? "";
  return page;
}
