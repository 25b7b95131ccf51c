export const tableStore = { get: (_name: string): any => undefined };
