import { StoreModules } from "../../components/StoreModules";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { LabelsModule } from "../../labels/state/LabelsModule";
import { lazyScreen, type RouteEntry, Routes, useHistory } from "../../router";
import { DEVELOPER_ROOT } from "../../router/paths";
import { COMPONENTS } from "../menu";
import { DevMenu } from "./DevMenu";

/** Needed by tools that print, or that show printers of other devices. */
const MODULES = [LabelsModule];

const ROUTES: readonly RouteEntry[] = [
  {
    path: `${DEVELOPER_ROOT}/${COMPONENTS}`,
    component: lazyScreen(() => import("../sandbox/ComponentsRoot")),
  },
  { path: DEVELOPER_ROOT, component: DevMenu },
];

/** Tools with which the maker's own people find out on the device what is wrong. Their texts stay English. */
const Developer = () => {
  const history = useHistory();
  return (
    <StoreModules modules={MODULES}>
      <ErrorBoundary componentName="Developer" onReset={() => history.replace(DEVELOPER_ROOT)}>
        <Routes routes={ROUTES} />
      </ErrorBoundary>
    </StoreModules>
  );
};

export default Developer;
