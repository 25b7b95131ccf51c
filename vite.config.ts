import { defineConfig } from "vite";

/** Bundles that the client loads by name. What lies below them all starts with the page. */
const BUNDLE = /\/src\/(\w+Package|ThreeLibs|uikit)\//;
const NAMES: Record<string, string> = { uikit: "ThreeLibs2" };

export default defineConfig({
  base: "./",
  // The content has a server of its own.
  publicDir: false,
  build: {
    outDir: process.env.CLIENT_DIR ?? "build/client",
    emptyOutDir: true,
    chunkSizeWarningLimit: 1500,
    rolldownOptions: {
      output: {
        // Views, models and event handlers are found by their names.
        keepNames: true,
        chunkFileNames: "assets/[name].[hash].js",
        codeSplitting: {
          includeDependenciesRecursively: false,
          groups: [
            {
              debugName: "bundles",
              name(module) {
                const [, folder] = BUNDLE.exec(module) ?? [];
                return folder ? (NAMES[folder] ?? folder) : "engine";
              },
            },
          ],
        },
      },
    },
  },
});
