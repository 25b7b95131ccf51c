/** At the top level, the script language allows only modules and classes. */
export const wrapPatchInClass = (name: string, script: string) =>
  `class ${name} {\npublic constructor() {\n${script}\n}\n}`;
