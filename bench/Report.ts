/** Prints a measured value. If it exceeds its limit, the command fails at the end. */
export type Report = (name: string, value: number, limit?: number, note?: string) => void;
