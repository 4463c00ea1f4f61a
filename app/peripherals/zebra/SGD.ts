// Commands that read, write or run one of a printer's settings. Values are not escaped.

export const getVar = (name: string): string => `! U1 getvar "${name}"\n`;

export const setVar = (name: string, value: string | number): string => `! U1 setvar "${name}" "${value}"\n`;

export const doCommand = (name: string, value = ""): string => `! U1 do "${name}" "${value}"\n`;

export const SGD = { getVar, setVar, doCommand } as const;
