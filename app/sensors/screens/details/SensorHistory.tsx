/*
 * Lists the entries of a sensor's history, each with what happened, the sensor's readable id and
 * the day. Entries are drawn in the order given, without filtering or sorting; getShownHistory in
 * details.ts does both.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, Text, useDynamicStyleSheet } from "../../../components";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { DetailsSection } from "../../components/DetailsSection";
import { getDayLabel } from "../../dayLabel";
import { trimPaddedZeros } from "../../devices";
import type { HistoryItem } from "./details";

/**
 * The table is built at each call, so the texts are translated when they are drawn and not once
 * when the module loads. A missing or unknown action gives an empty text. A new action needs an
 * entry here and in SHOWN_ACTIONS, or getShownHistory leaves it out.
 */
const getActionText = (action: string | null | undefined): string =>
  ({
    ACTIVATE_SENSOR: t("Sensor added"),
    CHANGE_TEMPLATE: t("Sensor template changed"),
    DEACTIVATE_SENSOR: t("Sensor deleted"),
    REPLACE_HARDWARE: t("Sensor replaced"),
  })[action ?? ""] ?? "";

/** When the sensor was added, replaced and changed. */
export const SensorHistory = ({ historyItems }: { readonly historyItems: readonly HistoryItem[] }) => {
  const styles = useDynamicStyleSheet(sheet);
  useMinute();
  return (
    <DetailsSection title={t("Sensor History")}>
      {historyItems.map(({ action, userReadableId, createTimestamp }) => (
        <View key={`${createTimestamp} ${action}`} style={styles.row}>
          <View style={styles.texts}>
            <Text>{getActionText(action)}</Text>
            <Text style={styles.muted}>{`(${trimPaddedZeros(userReadableId ?? "")})`}</Text>
          </View>
          <Text style={styles.muted}>{createTimestamp != null && getDayLabel(createTimestamp)}</Text>
        </View>
      ))}
    </DetailsSection>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: { flexDirection: "row", justifyContent: "space-between", gap: 16 },
    texts: { flexShrink: 1 },
    muted: { color: colors.textMuted },
  });
