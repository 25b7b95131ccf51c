// PixiJS looks at the navigator while it is imported; Node 20 has none.
globalThis.navigator ??= { userAgent: "node", platform: "" } as Navigator;
