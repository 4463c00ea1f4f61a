/*
 * Draws the library screen. A gate from the geofence hook takes the place of the routes, so no
 * folder is mounted behind it; without a gate, the one route draws the columns.
 */
import { Orientation, useDimensions } from "../../components";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { useGeofenceGate } from "../../device/geofence/useGeofenceGate";
import { type RouteEntry, Routes } from "../../router";
import { INFO_ROOT } from "../../router/paths";
import { selectIsLibraryGeofenceEnabled } from "../../state/settings/selectors";
import { ErrorBoundary } from "../components/ErrorBoundary";
import { MultiColumnLayout } from "../components/MultiColumnLayout";

const Info = () => (
  <ErrorBoundary>
    <InfoLayoutContainer />
  </ErrorBoundary>
);

const InfoLayoutContainer = () => {
  const gate = useGeofenceGate(selectIsLibraryGeofenceEnabled, t("Library"));
  return gate ? (
    <Page title={t("Library")} scrolls={false}>
      {gate}
    </Page>
  ) : (
    <Routes routes={ROUTES} />
  );
};

const Columns = () => {
  const { isMobile, orientation } = useDimensions();
  // Landscape allows three columns and portrait two, but a mobile device passes no limit at all.
  const maxColumns = orientation === Orientation.Landscape ? 3 : 2;
  return <MultiColumnLayout maxColumns={isMobile ? undefined : maxColumns} />;
};

/**
 * The optional parameter lets one entry serve both the top of the library and a folder in it.
 */
const ROUTES: readonly RouteEntry[] = [{ path: `${INFO_ROOT}/:subcategory?`, component: Columns }];

export default Info;
