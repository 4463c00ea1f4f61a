import { useEffect, useEffectEvent, useMemo } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useAppShell } from "../../components/fullScreen";
import { Routes } from "../../router";
import { selectIsEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectFeatureToggles } from "../../state/featureToggles";
import { getSettingsRoutes } from "../routes";

/** The area of the settings. Who comes here from a screen that fills the device gets the menu back. */
const Settings = () => {
  const { fullscreen, setFullscreen } = useAppShell();
  const leaveFullScreen = useEffectEvent(() => {
    if (fullscreen) setFullscreen(false);
  });
  useEffect(() => leaveFullScreen(), []);
  const featureToggles = useSelector(selectFeatureToggles);
  // Its code lets any device into the location.
  const showQrCode = useSelector(selectIsDeviceAdmin);
  const fullMenu = !useSelector(selectIsEmployeeDevice);
  const routes = useMemo(
    () => getSettingsRoutes(featureToggles, showQrCode, fullMenu),
    [featureToggles, showQrCode, fullMenu],
  );
  return (
    <View style={styles.container}>
      <Routes routes={routes} />
    </View>
  );
};

const styles = StyleSheet.create({ container: { flex: 1 } });

export default Settings;
