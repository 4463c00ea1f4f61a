/*
 * Shows a menu with one entry and routes it to the table of prunable list instances, which is
 * loaded lazily.
 */
import { ScrollView } from "react-native";
import { NavigationRow } from "../../../components/settingsRows";
import { lazyScreen, type RouteEntry, Routes } from "../../../router";
import { DEVELOPER_ROOT } from "../../../router/paths";

const ROOT = `${DEVELOPER_ROOT}/pruning`;
const LIST_INSTANCES = `${ROOT}/listinstances`;

const PruningMenu = () => (
  <ScrollView>
    <NavigationRow title="View prunable list instances" route={LIST_INSTANCES} />
  </ScrollView>
);

/**
 * ROOT is the beginning of LIST_INSTANCES and isn't marked exact, so the more specific path stands
 * first.
 */
const ROUTES: readonly RouteEntry[] = [
  { path: LIST_INSTANCES, exact: true, component: lazyScreen(() => import("./ListInstancesPruning")) },
  { path: ROOT, component: PruningMenu },
];

/** Shows what the device removes by itself once it needs it no more. */
const Pruning = () => <Routes routes={ROUTES} />;

export default Pruning;
