/** A patch's statements become the constructor of a class, which is all that the script language knows. */
export const wrapPatchInClass = (name: string, script: string) =>
  `class ${name} {\npublic constructor() {\n${script}\n}\n}`;
