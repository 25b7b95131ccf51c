/** Prints a figure. One that is beyond its limit makes the command fail at its end. */
export type Report = (name: string, value: number, limit?: number, note?: string) => void;
