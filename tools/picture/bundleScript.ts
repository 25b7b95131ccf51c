/*
 * Bundles a script with its imports in memory, without writing files or reading a Vite
 * configuration file, and returns the code.
 */
import { build, type Rolldown } from "vite";
import { COMPILE_AHEAD } from "../../vite.config";

export async function bundleScript(input: string) {
  const { output } = (await build({
    configFile: false,
    publicDir: false,
    logLevel: "error",
    build: {
      write: false,
      minify: false,
      modulePreload: false,
      reportCompressedSize: false,
      rolldownOptions: {
        input,
        treeshake: false,
        output: { keepNames: true, codeSplitting: false, postBanner: COMPILE_AHEAD },
      },
    },
  })) as Rolldown.RolldownOutput;
  // Because code splitting is off, the first output holds the whole program.
  return output[0].code;
}
