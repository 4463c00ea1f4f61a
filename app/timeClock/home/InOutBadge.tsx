/*
 * Shows a clock status as a coloured badge, whose colour and translated label both follow from
 * that one value.
 */
import { StyleSheet } from "react-native";
import { typography } from "../../components";
import { Badge } from "../../components/Badge";
import { t } from "../../core/translator";

export type ClockStatus = "in" | "out" | "onBreak";

/**
 * Needs a key for each ClockStatus: a status without a colour here makes COLORS[status] fail to
 * compile.
 */
const COLORS = { in: "green", out: "gray", onBreak: "yellow" } as const;

/**
 * Translates at each call and not once at load, so the label is in the language of the moment.
 */
const getLabel = (status: ClockStatus): string => {
  if (status === "out") return t("OUT");
  return status === "in" ? t("IN") : t("BRK");
};

interface Props {
  readonly status: ClockStatus;
  /** For a phone held upright. */
  readonly isNarrow: boolean;
}

export const InOutBadge = ({ status, isNarrow }: Props) => (
  <Badge
    label={getLabel(status)}
    color={COLORS[status]}
    style={isNarrow && styles.badge}
    labelStyle={isNarrow && styles.label}
  />
);

const styles = StyleSheet.create({
  badge: { minWidth: 40, paddingHorizontal: 5 },
  label: { ...typography.overline, letterSpacing: 0 },
});
