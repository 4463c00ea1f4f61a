/*
 * Frames the first screen: it looks for cameras if that hasn't been done, provides the dashboard's
 * store module and shows the people, a timecard report or the work orders, depending on the path.
 * With the work orders feature on, a pair of buttons above switches between people and work orders
 * by changing the path, from which the buttons also read which of them is active.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector, useStore } from "react-redux";
import { SegmentedButtonGroup } from "../../components/SegmentedButtonGroup";
import { StoreModules } from "../../components/StoreModules";
import type { State } from "../../core/store/state";
import { t } from "../../core/translator";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { lazyScreen, type RouteEntry, Routes, useHistory, useLocation } from "../../router";
import { HOME_ROOT } from "../../router/paths";
import { selectFeatureToggleEnabled } from "../../state/featureToggles";
import { checkAvailableCameras } from "../../state/settings/deviceSettings";
import { selectTimeclockEnabled } from "../../state/settings/selectors";
import { TIME_CLOCK_REPORT, WORK_ORDER_DASHBOARD } from "../paths";
import { DashboardStatsModule } from "../state/DashboardStatsModule";
import { People } from "./People";

/**
 * The people are part of this screen's own code, while the other two pages are loaded when they
 * are first opened.
 */
const ROUTES: readonly RouteEntry[] = [
  { path: TIME_CLOCK_REPORT, component: lazyScreen(() => import("../timecard/TimecardPage")) },
  {
    path: WORK_ORDER_DASHBOARD,
    component: lazyScreen(async () => ({
      default: (await import("../../workOrders/dashboard/WorkOrderDashboard")).WorkOrderDashboard,
    })),
  },
  { path: HOME_ROOT, component: People },
];

/**
 * Kept outside the component, so that each render passes the same array.
 */
const MODULES = [DashboardStatsModule];
const selectHasWorkOrders = selectFeatureToggleEnabled("WORK_ORDERS");

/** The first screen of a shared device. */
const Home = () => {
  const dispatch = useDispatch();
  // The effect reads the store directly instead of selecting from it, so the result of the camera
  // check neither renders this screen again nor repeats the effect.
  const store = useStore<State>();
  const hasWorkOrders = useSelector(selectHasWorkOrders);
  useEffect(() => {
    // Null while nobody has looked for cameras.
    const { frontCamera } = store.getState().system.hardwareCapabilities;
    if (frontCamera === null) dispatch(checkAvailableCameras());
  }, [dispatch, store]);
  return (
    <StoreModules modules={MODULES}>
      <ErrorBoundary componentName="Home">
        {hasWorkOrders && <NavigationButtonGroup />}
        <View style={styles.fill}>
          <Routes routes={ROUTES} />
        </View>
      </ErrorBoundary>
    </StoreModules>
  );
};

const NavigationButtonGroup = () => {
  const history = useHistory();
  const { pathname } = useLocation();
  const isTimeclockEnabled = useSelector(selectTimeclockEnabled);
  const open = (path: string) => {
    // Pressing the button of the page already open would otherwise add a step to the history that
    // leads back to the same page.
    if (pathname !== path) history.push(path);
  };
  // Any path that contains the dashboard's marks the second button, and all others mark the first.
  return (
    <SegmentedButtonGroup
      activeIndex={pathname.includes(WORK_ORDER_DASHBOARD) ? 1 : 0}
      buttons={[
        { label: isTimeclockEnabled ? t("Timeclock") : t("Home"), onPress: () => open(HOME_ROOT) },
        { label: t("Work orders"), onPress: () => open(WORK_ORDER_DASHBOARD) },
      ]}
      containerStyle={styles.buttons}
    />
  );
};

/**
 * Without `minHeight: 0` a flex item on the web doesn't get smaller than its content, and a long
 * list would push past the screen instead of scrolling inside it.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  buttons: { width: "100%", maxWidth: 480, alignSelf: "center", padding: 8 },
});

export default Home;
