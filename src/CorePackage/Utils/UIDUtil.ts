/**
 * Hands out increasing ids; each kind has its own counter, so different kinds share numbers.
 */
export class UIDUtil {
  static getUID = countFrom(1);
  static getViewUID = countFrom(100);
  static getDispatcherUID = countFrom(1);
  static getEventUID = countFrom(10 ** 11 + 1);
  static getModuleUID = countFrom(1);
}

function countFrom(first: number) {
  let next = first;
  return () => next++;
}
