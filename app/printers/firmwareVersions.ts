import { coerce, compare } from "semver";

/** Removes the letters and zeros that printers add to their versions: "V75.20.01Z" gives "75.20.1". */
const trimVersion = (text?: string | null): string =>
  coerce(text?.replace(/(?<!\d)0+(?=\d)/g, ""))?.version ?? "0.0.0";

export const CompareResult = { LessThan: -1, Equal: 0, GreaterThan: 1 } as const;
type CompareResult = (typeof CompareResult)[keyof typeof CompareResult];

/** A printer that has not told its firmware counts as up to date. */
export const compareFirmwareVersions = (
  installed: string | null | undefined,
  target: string,
): CompareResult => (installed ? compare(trimVersion(installed), trimVersion(target)) : CompareResult.Equal);

export const canUpgrade = (installed: string | null | undefined, target: string): boolean =>
  compareFirmwareVersions(installed, target) === CompareResult.LessThan;
