/*
 * Lists the probes that have been discovered and puts the chosen one into the store, then closes.
 * The outer component logs how long the dialog is open and loads the store's modules; the inner
 * one reads and dispatches, so it has to be drawn inside `StoreModules`. While the inner one is
 * mounted, two flags tell the probe tasks that somebody is choosing.
 */
import { Fragment, useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Divider, ListItem, type PopupProps, Surface, Text, useAppTheme } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { FindDevices } from "../../components/FindDevices";
import { StoreModules } from "../../components/StoreModules";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import {
  SELECT_PROBE_MODAL_CLOSED,
  SELECT_PROBE_MODAL_OPENED,
  TimedEventLogger,
} from "../../listEngine/logEvents";
import { hex2Str } from "../../peripherals/hexText";
import { probeManagerModules } from "../modules";
import { PROBE_GROUP_ID } from "../probes/constants";
import { getDeviceConfigForName } from "../probes/models";
import { makeSelectDevicesInGroup } from "../state/ble";
import type { BleDevice } from "../state/bleDevices";
import {
  chooseProbe,
  startProbeManager,
  updatePeriodicFlag,
  updateProbeManualSelect,
} from "../state/probeActions";
import { selectCurrentProbe } from "../state/probeSelectors";
import { selectObstacle } from "./probeStatus";

/** Lets people choose the probe that they hold. */
export const SelectProbeModal = ({ cancel }: Pick<PopupProps, "cancel">) => {
  // Made in a state initializer, so that one logger lasts as long as the dialog and `end` belongs
  // to the same `start`.
  const [logger] = useState(() => new TimedEventLogger(SELECT_PROBE_MODAL_OPENED, SELECT_PROBE_MODAL_CLOSED));
  useEffect(() => {
    logger.start();
    // Runs at unmounting, so the end is logged whether a probe was chosen or the dialog was just
    // closed.
    return () => logger.end();
  }, [logger]);
  return (
    <DialogBox title={t("Select Probe")} size="medium" close={cancel}>
      <View style={styles.column}>
        {/* Keeps the store's modules by itself, since the dialog may outlast the screen that opened it. */}
        <StoreModules modules={probeManagerModules}>
          <SelectProbe toProbeMeasurementScreen={cancel} />
        </StoreModules>
      </View>
    </DialogBox>
  );
};

/** The probe's serial number. Empty if it has none or was not asked yet. */
const getSerial = ({ name, services }: BleDevice): string => {
  // A name without a known configuration leaves both keys empty. The lookup below then goes on
  // with optional steps and doesn't throw.
  const { service = "", characteristic = "" } = getDeviceConfigForName(name)?.interactions.SERIAL ?? {};
  // Takes the value that the store already holds and doesn't ask the probe, so a row can gain its
  // number later, when the value arrives.
  return hex2Str(services?.[service]?.characteristics?.[characteristic]?.value);
};

interface SelectProbeProps {
  readonly toProbeMeasurementScreen: () => void;
}

const SelectProbe = ({ toProbeMeasurementScreen }: SelectProbeProps) => {
  const dispatch = useDispatch();
  const { colors } = useAppTheme();
  // React calls the passed function once and keeps the selector that it returns. Calling it at
  // each drawing would make a new selector every time, and with it lose whatever the selector
  // remembers.
  const [selectDevicesInGroup] = useState(makeSelectDevicesInGroup);
  const discoveredProbes = useSelector((state: State) => selectDevicesInGroup(state, PROBE_GROUP_ID));
  const { deviceUuid: currentUuid } = useSelector(selectCurrentProbe);
  // Shown only under the text for an empty list, as a reason why no probe is found. Once there are
  // probes, it is left out.
  const obstacle = useSelector(selectObstacle);
  // Starts the manager, then sets the flags. The cleanup takes back both flags, or the tasks would
  // go on as if somebody were still choosing. It doesn't stop the manager, which the panel behind
  // the dialog may still be using.
  useEffect(() => {
    dispatch(startProbeManager());
    dispatch(updatePeriodicFlag(true));
    dispatch(updateProbeManualSelect(true));
    return () => {
      dispatch(updatePeriodicFlag(false));
      dispatch(updateProbeManualSelect(false));
    };
  }, [dispatch]);
  const choose = ({ deviceUuid, name }: BleDevice) => {
    // The configuration is looked up by name and can be missing, so whoever handles the action
    // must expect a probe without one.
    dispatch(chooseProbe({ deviceUuid, device: getDeviceConfigForName(name) }));
    // Comes after the dispatch, because closing unmounts this component and clears the flags. The
    // choice thus reaches the store while manual selection is still on.
    toProbeMeasurementScreen();
  };
  return (
    <>
      <Text>
        {t(
          "Select the Probe you want from the list below. If the probe you are looking for is not visible, you may need to press the button on your probe.",
        )}
      </Text>
      <Surface style={styles.list}>
        <ScrollView>
          {discoveredProbes.length === 0 && (
            <Text role="status" style={[styles.empty, { color: colors.textMuted }]}>
              {[t("No Probes to Select"), obstacle].filter(Boolean).join("\n")}
            </Text>
          )}
          {discoveredProbes.map((device, index) => (
            <Fragment key={device.deviceUuid}>
              {index > 0 && <Divider />}
              <ListItem
                title={`${device.name ?? ""}: ${getSerial(device)}`}
                selected={device.deviceUuid === currentUuid}
                onPress={() => choose(device)}
              />
            </Fragment>
          ))}
        </ScrollView>
      </Surface>
      <FindDevices kind="probe" />
    </>
  );
};

/**
 * The column has a fixed height and the list takes what the text and the button leave. A long list
 * therefore scrolls inside its surface and doesn't push "Find devices" out of the dialog.
 */
const styles = StyleSheet.create({
  column: { height: 400, maxHeight: "80%", gap: 16, paddingHorizontal: 24, paddingBottom: 24 },
  list: { flex: 1 },
  empty: { padding: 24, textAlign: "center" },
});
