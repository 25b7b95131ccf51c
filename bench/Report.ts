/**
 * Function with which a benchmark prints a measured value. If the value exceeds its limit, the command fails at the
 * end.
 */
export type Report = (name: string, value: number, limit?: number, note?: string) => void;
