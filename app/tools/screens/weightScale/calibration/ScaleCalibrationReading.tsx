/*
 * Shows one large weight with its unit during calibration, either the live reading or the standard
 * weight that it is compared with. Which of the two it is depends on `offset` alone, which also
 * decides the captions and the source of the colour. Without a scale a notice takes the place of
 * both.
 */
import { StyleSheet, View } from "react-native";
import { Text, useAppTheme, useDimensions } from "../../../../components";
import { t } from "../../../../core/translator";
import { NoWeightScaleConnected } from "../../../../scale/components/NoWeightScaleConnected";
import type { MassUnit } from "../../../../scale/mass";
import { getScaleReadingColor, getStandardWeightColor } from "./readingColors";

interface Props {
  /**
   * Used for the colour only. The number on the screen is `display`, so the caller has to keep the
   * two in step.
   */
  readonly value: number;
  readonly display: string;
  readonly massUnit: MassUnit;
  /** Difference between reading and standard weight. If set, `value` is the standard weight, otherwise the reading. */
  readonly offset?: string;
  /** The standard weight lies on the scale. */
  readonly ready?: boolean;
  readonly disconnected: boolean;
}

export const ScaleCalibrationReading = ({
  value,
  display,
  massUnit,
  offset,
  ready = false,
  disconnected,
}: Props) => {
  const theme = useAppTheme();
  const { isMobile } = useDimensions();
  // Has to stay below the hooks: React needs them in the same order on each render, also when the
  // scale comes or goes.
  if (disconnected)
    return (
      <View style={styles.reading}>
        <NoWeightScaleConnected />
      </View>
    );
  const color =
    offset === undefined ? getScaleReadingColor(theme, value) : getStandardWeightColor(theme, value, ready);
  return (
    <View style={styles.reading}>
      {offset === undefined && <Text variant="subtitle1">{t("Scale Reading")}</Text>}
      <View style={styles.weight}>
        <Text variant={isMobile ? "h2" : "a2"} numberOfLines={1} style={[styles.number, { color }]}>
          {display}
        </Text>
        <Text variant={isMobile ? "h6" : "h4"} style={{ color }}>
          {massUnit}
        </Text>
      </View>
      {offset !== undefined && (
        <>
          <Text variant="subtitle1">{t("Standard Weight")}</Text>
          <Text>
            {t("Offset")} {offset}
          </Text>
        </>
      )}
    </View>
  );
};

/**
 * Digits of equal width keep the number from jittering while the reading changes.
 */
const styles = StyleSheet.create({
  reading: { flexGrow: 1, alignItems: "center", justifyContent: "center", padding: 8 },
  weight: { flexDirection: "row", alignItems: "baseline", gap: 4 },
  number: { fontVariant: ["tabular-nums"] },
});
