/** Downloads that the host itself keeps from run to run, by the address they came from. */
export interface FileCache {
  has(address: string): boolean;
  addresses(): string[];
  remove(address: string): void;
}

/** Missing where the host looks after its downloads alone, as browsers do. */
export let keptFiles: FileCache | undefined;

export function useFileCache(cache: FileCache | undefined) {
  keptFiles = cache;
}
