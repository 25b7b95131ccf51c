/** The script language only allows classes at the top level. */
export const wrapPatchInClass = (name: string, script: string) =>
  `class ${name} {\npublic constructor() {\n${script}\n}\n}`;
