/*
 * Turns the flags of a recorded probe measurement into a background, a text colour and a name. All
 * three come from the same worst status, so they always match.
 */
import { lightTheme } from "../../../components/theme";
import { t } from "../../../core/translator";

type Flags = readonly { readonly conditionStatus?: string | null }[] | null | undefined;

const { colors } = lightTheme;

// The worst status first. The colours are the same in both themes, since people read them from across the kitchen.
const STATUSES = [
  { status: "BAD", background: colors.red600, text: colors.white1, getName: () => t("Out of range") },
  { status: "CAUTION", background: colors.yellow600, text: colors.black1, getName: () => t("Caution") },
  { status: "GOOD", background: colors.green700, text: colors.white1, getName: () => t("Good") },
] as const;
/**
 * Stands for a value without any known status, also when the flags are null or empty.
 */
const RECORDED = { background: colors.blue600, text: colors.white1, getName: () => t("Recorded") };

/**
 * Searches by status and not by flag, so the order of the flags does not matter: GOOD followed by
 * BAD gives BAD.
 */
const getWorst = (flags: Flags) =>
  STATUSES.find(({ status }) => flags?.some(({ conditionStatus }) => conditionStatus === status)) ?? RECORDED;

export const getProbeRecordedBGColor = (flags: Flags): string => getWorst(flags).background;
export const getProbeRecordedTextColor = (flags: Flags): string => getWorst(flags).text;
export const getProbeRecordedStatusDisplay = (flags: Flags): string => getWorst(flags).getName();
