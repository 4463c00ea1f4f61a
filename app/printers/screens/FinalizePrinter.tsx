/*
 * Collects the name, the label size and the sharing of a new printer and saves them through
 * `savePrinter`. The fields start from the serial number and from what the printer reports, and
 * saving is possible once there is a name and a label size. A successful save ends the set-up
 * flow, opens the page of the printer and resets the set-up state, in this order. A failure leaves
 * the fields as they are and shows a message instead.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, TextInput } from "../../components";
import { Page } from "../../components/Page";
import { SwitchRow } from "../../components/settingsRows";
import { useUnsaved } from "../../components/useUnsaved";
import { logLabels } from "../../core/logging";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { useSave } from "../../graphql/client";
import type { PrinterDevice } from "../../peripherals/deviceManager/devices";
import { reset, selectedPrinterSerial } from "../../peripherals/state/printerSetup";
import { endSetupFlow, PRINTER_SETUP_EVENTS } from "../../printing/setup/marks";
import { useHistory, useLeaving } from "../../router";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { PrinterLabelSizeSelector } from "../components/PrinterLabelSizeSelector";
import { PrinterSetupFailed } from "../components/PrinterSetupFailed";
import { Section } from "../components/Section";
import { ROUTES } from "../routes";
import { savePrinter } from "../savePrinter";

/** Whether the printer can be shared: other devices only reach it over the network. */
const selectCanBeShared = (state: State): boolean =>
  selectFeatureToggleEnabled("SHARED_PRINTERS")(state) &&
  state.printerSetup.interfaces.WiFi?.status === "CONNECTED";

/** The last step of adding a printer: its name, and whether it is shared. */
export const FinalizePrinter = ({ printer }: { readonly printer: PrinterDevice }) => {
  const { id } = printer;
  const serial = useSelector(selectedPrinterSerial) ?? "";
  // A printer that was plugged in on the way is saved already, for this device.
  const canBeShared = useSelector(selectCanBeShared) && !printer.configuredPrinter;
  // The serial is only the first value; a later change of it in the store doesn't overwrite the
  // field.
  const [name, setName] = useState(serial);
  const [labelSize, setLabelSize] = useState(printer.labelSize ?? null);
  // Sharing is on from the start, but it counts only together with `canBeShared`.
  const [isShared, setIsShared] = useState(true);
  // Spaces around the name are no change, since the name is trimmed before it is saved.
  useUnsaved(name.trim() !== serial || labelSize !== (printer.labelSize ?? null));
  // Retrying from the message only hides it; the printer is saved again when Save is pressed.
  const [hasFailed, setHasFailed] = useState(false);
  const history = useHistory();
  const giveUp = useLeaving(() => history.goUp(ROUTES.ROOT));
  const dispatch = useDispatch();
  const { save, isSaving } = useSave(
    async (commit) => {
      // The button is disabled without a label size, and this check also narrows the type for
      // `savePrinter`.
      if (labelSize === null) return;
      // `canBeShared` is checked again here: if Wi-Fi is no longer connected, the printer is saved
      // as not shared although the switch was on.
      await savePrinter(commit, id, { name: name.trim(), labelSize, isShared: canBeShared && isShared });
      endSetupFlow(PRINTER_SETUP_EVENTS.PRINTER_SETUP_SUCCESS);
      history.goUp(`${ROUTES.PRINTERPAGE}/${id}`);
      // The reset comes last, because this page reads the serial and the Wi-Fi state from the
      // set-up.
      dispatch(reset());
    },
    {
      event: "PRINTER_NOT_CREATED",
      // Returns no text, as the failure is shown by `PrinterSetupFailed` on the page.
      text: () => {
        setHasFailed(true);
        return null;
      },
      log: logLabels,
    },
  );
  return (
    <Page title={t("Name and labels")} parent={ROUTES.CONFIGURE}>
      <View style={styles.name}>
        <TextInput label={t("Name")} value={name} onChangeText={setName} autoCorrect={false} />
      </View>
      <Section title={t("Label Size")}>
        <PrinterLabelSizeSelector selectedLabelSize={printer.labelSize} onChange={setLabelSize} />
      </Section>
      {canBeShared && (
        <SwitchRow
          name="isShared"
          title={t("Shared")}
          details={t("Other devices of this location can print here")}
          value={isShared}
          onSwitchChange={(_name, value) => setIsShared(value)}
        />
      )}
      {hasFailed && <PrinterSetupFailed onDonePress={giveUp} onRetryPress={() => setHasFailed(false)} />}
      <View style={styles.footer}>
        <Button
          loading={isSaving}
          disabled={isSaving || name.trim() === "" || labelSize === null}
          onPress={() => void save()}
        >
          {t("Save")}
        </Button>
      </View>
    </Page>
  );
};

const styles = StyleSheet.create({
  name: { padding: 16 },
  footer: { alignItems: "flex-end", padding: 16 },
});
