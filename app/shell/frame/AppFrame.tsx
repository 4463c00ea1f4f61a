import { Suspense } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useAppTheme, useTranslationListener } from "../../components";
import { LocationDataService } from "../../credentials/locationData";
import { DatabaseInUseError } from "../../platform/sqlite";
import { type RouteEntry, Routes, lazyScreen } from "../../router";
import { selectStartupError } from "../../state/startup";
import { screenAreas } from "../areas";
import { LogoScreen } from "../visuals/LogoScreen";
import { OpenElsewhere } from "./OpenElsewhere";

const Setup = lazyScreen(() => import("../../auth/screens/Setup"));
const MainApp = lazyScreen(() => import("./MainApp"));
// Loads the first screens while the device reads its data. Only a device without a location begins with the set-up
// screens.
void MainApp.preload();
void screenAreas[0]?.component.preload();
void LocationDataService.getCurrentLocation()
  .catch(() => null)
  .then((location) => {
    if (location === null) void Setup.preload();
  });

/** The screens for connecting the device, and those for using it. "/", where each start begins, shows neither. */
const WORLDS: readonly RouteEntry[] = [
  { path: "/setup", component: Setup },
  { path: "/:area", component: MainApp },
];

export const AppFrame = () => {
  useTranslationListener();
  const { colors } = useAppTheme();
  const error = useSelector(selectStartupError);
  return (
    <View style={[styles.frame, { backgroundColor: colors.background }]}>
      <LogoScreen />
      {error instanceof DatabaseInUseError ? (
        <OpenElsewhere />
      ) : (
        <Suspense>
          <Routes routes={WORLDS} />
        </Suspense>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ frame: { flex: 1 } });
