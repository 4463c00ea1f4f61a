/*
 * Hosts the settings area: it ends full screen once on opening and then renders the routes that
 * fit this device and person. The routes depend on feature toggles, admin rights and the kind of
 * device.
 */
import { useEffect, useEffectEvent, useMemo } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useAppShell } from "../../components/fullScreen";
import { Routes } from "../../router";
import { selectIsEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectFeatureToggles } from "../../state/featureToggles";
import { getSettingsRoutes } from "../routes";

/** Leaves full screen, so that the app's menu is there again. */
const Settings = () => {
  const { fullscreen, setFullscreen } = useAppShell();
  // As an effect event it reads the current fullscreen value without being a dependency. The
  // effect thus runs on mount only, and full screen turned on later is left alone.
  const leaveFullScreen = useEffectEvent(() => {
    if (fullscreen) setFullscreen(false);
  });
  useEffect(() => leaveFullScreen(), []);
  const featureToggles = useSelector(selectFeatureToggles);
  // Only for admins: with this code any device can join the location.
  const showQrCode = useSelector(selectIsDeviceAdmin);
  const fullMenu = !useSelector(selectIsEmployeeDevice);
  // Keeps the same route list between renders until one of the three inputs changes, for instance
  // when an admin signs in.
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
