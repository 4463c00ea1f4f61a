/*
 * Draws the first page of the probe settings: two switches that write to the store at once, and
 * two rows that lead to further pages. The switches take their value from selectors, so they show
 * what the store holds and keep no state of their own.
 */
import { ScrollView } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Divider, ListItem, type PopupProps, PromisePortal } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { SwitchRow } from "../../../components/settingsRows";
import { t } from "../../../core/translator";
import { setRecordingMinChangeEnabled, setStabilizationDisabled } from "../../state/probeActions";
import { selectIsMinChangeEnabled, selectIsStabilizationDisabled } from "../../state/probeRules";
import { toSummaryScreenDuration } from "./OptionPage";
import { toProbeCalibration } from "./ProbeCalibration";

/** The settings of probes, for people who look after the device. */
const ProbeSettings = ({ open, requestClose, cancel }: PopupProps) => {
  const dispatch = useDispatch();
  // The store says "disabled" while the switch asks the opposite, so the value is negated on the
  // way in and again on the way out. Turning the switch on dispatches
  // `setStabilizationDisabled(false)`. With just one of the two negations it would show the
  // reverse of what was chosen.
  const isStabilizationDisabled = useSelector(selectIsStabilizationDisabled);
  // Stored in the same sense as the switch shows it, so `isOn` is passed on unchanged.
  const isMinChangeEnabled = useSelector(selectIsMinChangeEnabled);
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Probe settings")} onClose={requestClose} />
      <Divider />
      <ScrollView>
        <SwitchRow
          name="stabilization"
          title={t("Wait until the temperature is stable")}
          details={t("Without this nothing is recorded automatically.")}
          value={!isStabilizationDisabled}
          onSwitchChange={(_, isOn) => dispatch(setStabilizationDisabled(!isOn))}
        />
        <SwitchRow
          name="minChange"
          title={t("Temperature has to change between items")}
          details={t("So that one food is not recorded for the next.")}
          value={isMinChangeEnabled}
          onSwitchChange={(_, isOn) => dispatch(setRecordingMinChangeEnabled(isOn))}
        />
        <ListItem title={t("Probe Calibration")} onPress={() => void toProbeCalibration()} />
        <Divider />
        <ListItem title={t("Summary screen duration")} onPress={() => void toSummaryScreenDuration()} />
      </ScrollView>
    </Drawer>
  );
};

export const toProbeSettings = async (): Promise<void> => {
  await PromisePortal.showPortalAsync(ProbeSettings);
};
