import { lightTheme } from "../../../components/theme";
import { t } from "../../../core/translator";

/** The flags that a recorded value raised. */
type Flags = readonly { readonly conditionStatus?: string | null }[] | null | undefined;

const { colors } = lightTheme;

// Read from across a kitchen, so the same in both themes. The worst comes first.
const STATUSES = [
  { status: "BAD", background: colors.red600, text: colors.white1, getName: () => t("Out of range") },
  { status: "CAUTION", background: colors.yellow600, text: colors.black1, getName: () => t("Caution") },
  { status: "GOOD", background: colors.green700, text: colors.white1, getName: () => t("Good") },
] as const;
const RECORDED = { background: colors.blue600, text: colors.white1, getName: () => t("Recorded") };

const getWorst = (flags: Flags) =>
  STATUSES.find(({ status }) => flags?.some(({ conditionStatus }) => conditionStatus === status)) ?? RECORDED;

export const getProbeRecordedBGColor = (flags: Flags): string => getWorst(flags).background;
export const getProbeRecordedTextColor = (flags: Flags): string => getWorst(flags).text;
export const getProbeRecordedStatusDisplay = (flags: Flags): string => getWorst(flags).getName();
