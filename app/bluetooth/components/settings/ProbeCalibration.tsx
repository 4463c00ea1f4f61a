/*
 * Lists three calibration values with their present settings and offers two presets for the tip of
 * the probe. A tap on a row opens the page for that value. What is chosen there goes to the store,
 * and the selectors here bring it back into the row, so the pages pass nothing to each other
 * directly.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { Button, Divider, ListItem, type PopupProps, PromisePortal } from "../../../components";
import { Chip } from "../../../components/Chip";
import { Drawer } from "../../../components/Drawer";
import { t } from "../../../core/translator";
import { PREFERENCES_KEY_PATH, PROBE_SETTINGS_PRESETS } from "../../probes/constants";
import { applyPreset } from "../../state/probeActions";
import { getPreferenceSelectorForKeypath } from "../../state/probeSelectors";
import { toTemperatureAccuracy, toTemperatureChange, toTimeStabilize } from "./OptionPage";

/**
 * Both are handed to `applyPreset` as they are. The rows then follow from the store: the browser
 * test sees "6 seconds" after a tap on the thick tip.
 */
const { THIN, THICK } = PROBE_SETTINGS_PRESETS.TIP_SIZE;
/**
 * Made once for the module, so that `useSelector` gets the same function on each render.
 */
const selectStabilization = getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.STABILIZATION);
/**
 * The same path that the "temperatureChange" page reads, so the row here and the marked button
 * there agree.
 */
const selectMinChange = getPreferenceSelectorForKeypath(PREFERENCES_KEY_PATH.RECORDING_MIN_CHANGE);

/** Settings for when a reading counts, and when the next one may be recorded. */
const ProbeCalibration = ({ open, requestClose, cancel }: PopupProps) => {
  const dispatch = useDispatch();
  // Two rows share this one object. The path has to lead to an object, since taking the fields out
  // of undefined would throw.
  const { numberOfSeconds, sensitivity } = useSelector(selectStabilization);
  const recordingMinChange = useSelector(selectMinChange);
  // Back and "Done" both call `requestClose`. Neither has anything to save, because a choice or a
  // preset is dispatched at the moment of the tap.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.BackButton
        title={t("Probe Calibration")}
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={requestClose}>
            {t("Done").toUpperCase()}
          </Button>
        }
      />
      <Divider />
      <ScrollView>
        <ListItem
          title={t("Time to stabilize")}
          description={t("%{numberOfSecondsDisplay} seconds", { numberOfSecondsDisplay: numberOfSeconds })}
          onPress={() => void toTimeStabilize()}
        />
        <Divider />
        <ListItem
          title={t("Temperature accuracy")}
          description={t("< %{sensitivity} degrees", { sensitivity })}
          onPress={() => void toTemperatureAccuracy()}
        />
        <Divider />
        <ListItem
          title={t("Temperature change")}
          description={t("∆ %{recordingMinChange}°", { recordingMinChange })}
          onPress={() => void toTemperatureChange()}
        />
        <Drawer.SubHeader text={t("Presets")} />
        <View style={styles.presets}>
          <Chip onPress={() => dispatch(applyPreset(THIN))}>{t("Thin tip")}</Chip>
          <Chip onPress={() => dispatch(applyPreset(THICK))}>{t("Thick tip")}</Chip>
        </View>
      </ScrollView>
    </Drawer>
  );
};

export const toProbeCalibration = async (): Promise<void> => {
  // The drawer needs no props besides those of the portal, as it reads its values from the store.
  await PromisePortal.showPortalAsync(ProbeCalibration);
};

const styles = StyleSheet.create({ presets: { flexDirection: "row", paddingHorizontal: 12 } });
