import { StyleSheet, View } from "react-native";
import { Button, EmptyState } from "../../../components";
import { AppBar } from "../../../components/AppBar";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";

interface Props {
  readonly goToPrinterSettings: () => void;
  readonly ignore: () => void;
}

/** Stands in place of the labels until there is something to print them on. */
export const NoPrinters = ({ goToPrinterSettings, ignore }: Props) => (
  <View style={styles.fill}>
    <AppBar title={t("Labels")} />
    <EmptyState
      icon="printer"
      header={t("Connect a printer.")}
      caption={t("Let's get your printer connected to Kevra so you can start printing labels.")}
    >
      <Button onPress={goToPrinterSettings}>
        {isFlagEnabled("ADD_PRINTER_WORKFLOW") ? t("Add printer") : t("Go to settings")}
      </Button>
      <Button asLink onPress={ignore}>
        {t("I'll do it later")}
      </Button>
    </EmptyState>
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
