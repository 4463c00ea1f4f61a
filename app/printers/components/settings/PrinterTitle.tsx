/*
 * Decides what a printer is called and draws that name with its serial number and a cloud mark.
 * The same title is used for screen readers and in the phone's list, so a printer has one name
 * everywhere.
 */
import { StyleSheet, View } from "react-native";
import { Icon, Text, useAppTheme } from "../../../components";
import { t } from "../../../core/translator";
import type { CommonPrinterData } from "../../../peripherals/state/commonPrinters";

type Named = Pick<CommonPrinterData, "name" | "serial" | "manufacturer" | "model">;

/** The printer's name, or else its maker and model, or else its serial number. */
export const getPrinterTitle = ({ name, serial, manufacturer, model }: Named): string => {
  // A name equal to the serial number counts as no name. With name and serial both "A12", maker
  // "Maker" and model "M1", the title is "Maker M1", and "A12" goes below it.
  if (name && name !== serial) return name;
  // Maker and model count only together; if either is missing, the serial number is used.
  return manufacturer && model ? `${manufacturer} ${model}` : (serial ?? "");
};

/** The name of a printer, with a detail that tells it from others. */
export const PrinterTitle = ({ printer }: { readonly printer: CommonPrinterData }) => {
  const { colors } = useAppTheme();
  const { serial, isCloudPrinter } = printer;
  // Compared with the serial number below, so that a printer titled by its serial doesn't show it
  // twice.
  const title = getPrinterTitle(printer);
  return (
    <View style={styles.texts}>
      <Text variant="subtitle1" numberOfLines={1}>
        {title}
      </Text>
      {title !== serial && (
        <Text variant="body2" numberOfLines={1} style={{ color: colors.textMuted }}>
          {serial}
        </Text>
      )}
      {isCloudPrinter && (
        <View style={styles.cloud}>
          <Icon name="cloud-outline" size={18} color={colors.primary} />
          <Text variant="subtitle2" numberOfLines={1} style={{ color: colors.primary }}>
            {t("Cloud printer")}
          </Text>
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  texts: { flex: 1, minWidth: 0 },
  cloud: { flexDirection: "row", alignItems: "center", gap: 4 },
});
