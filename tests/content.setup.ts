import type { TestProject } from "vitest/node";
import { ensureContent } from "../tools/content/freshness";

/** No test passes on stale content. */
export default function setup(project: TestProject) {
  ensureContent();
  project.onTestsRerun(() => ensureContent());
}
