/*
 * Edits the name of a printer in a local text field and saves the trimmed form of it. The raw text
 * and the trimmed name are kept apart, so spaces can be typed between words while comparisons and
 * saving use the trimmed name. Saving leaves the page first and reports success in a snackbar
 * afterwards.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, focusAtOnce, TextInput } from "../../components";
import { Page } from "../../components/Page";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { clock } from "../../platform/clock";
import { useHistory, useLeaving } from "../../router";
import { ROUTES } from "../routes";
import { useChangePrinter } from "../useChangePrinter";

/** Milliseconds after the last key until the name is tidied up. */
const TIDY_AFTER = 2000;

export const PrinterName = ({ printer: { id, printerName } }: { readonly printer: PrinterDevice }) => {
  const page = `${ROUTES.PRINTERPAGE}/${id}`;
  const history = useHistory();
  const { save } = useChangePrinter();
  const [text, setText] = useState(printerName ?? "");
  const name = text.trim();
  // Compares the trimmed name, so spaces added at either end do not count as a change.
  useUnsaved(name !== (printerName ?? ""));
  useEffect(() => {
    // Nothing to tidy when the text has no outer spaces. For "Dock " the field becomes "Dock" two
    // seconds after the last key.
    if (text === name) return undefined;
    const timer = clock.setTimeout(() => setText(name), TIDY_AFTER);
    // Each key starts the wait anew. Without this, an older timer would put back an earlier text
    // while the user is typing.
    return () => clock.clearTimeout(timer);
  }, [text, name]);
  const goUp = () => history.goUp(page);
  // The page closes without waiting for the save, so the message has to come from the snackbar,
  // which is shown only if the save succeeded.
  const rename = async () => {
    goUp();
    if (!(await save(id, { name }))) return;
    SnackbarManager.show(t("Printer name updated"), {
      duration: SnackbarManager.SHORT,
      action: { text: t("Dismiss"), onPress: SnackbarManager.hide },
    });
  };
  return (
    <Page title={t("Printer Name")} parent={page}>
      <View style={styles.form}>
        <TextInput
          ref={focusAtOnce}
          label={t("Name")}
          value={text}
          onChangeText={setText}
          autoCorrect={false}
        />
        <View style={styles.buttons}>
          <Button asLink onPress={useLeaving(goUp)}>
            {t("CANCEL")}
          </Button>
          <Button disabled={name === "" || name === printerName} onPress={() => void rename()}>
            {t("SAVE")}
          </Button>
        </View>
      </View>
    </Page>
  );
};

const styles = StyleSheet.create({
  form: { gap: 16, padding: 16 },
  buttons: { flexDirection: "row", justifyContent: "flex-end", gap: 16 },
});
