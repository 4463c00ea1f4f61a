/*
 * Loads the sensors, gateways and visual alert devices by polling and shows them as the dashboard.
 * The query's result goes through readDevices, and the one result feeds the bar's actions, the
 * notice about outdated data, and the content. SensorsGate stands around it all, so polling starts
 * only for somebody who is online and may see the sensors. A refresh by button, by pull or from
 * the notice runs through the same function.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Button, EmptyState, Text, useAppTheme } from "../../../components";
import { LoadingLogger } from "../../../components/LoadingLogger";
import { Notice } from "../../../components/Notice";
import { Page } from "../../../components/Page";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { QueryState, usePollingQuery } from "../../../graphql/client";
import { PullToRefresh } from "../../../platform/pullToRefresh";
import { selectSettings } from "../../../state/settings/companySettings";
import { selectPreferredTemperatureScale } from "../../../state/settings/selectors";
import { useSensorNavigation } from "../../components/useSensorNavigation";
import { LOG_INDICES, POLLING_INTERVAL_SECONDS } from "../../constants";
import { getAdminWarning, selectMayAddDevices } from "../../rights";
import type { SensorsMainContainer_online_Query } from "./__generated__/SensorsMainContainer_online_Query.graphql";
import { Dashboard } from "./Dashboard";
import { isNothingSetUp, readDevices } from "./devices";
import { SensorsGate } from "./SensorsGate";
import { SensorsMainActions } from "./SensorsMainActions";
import { useMainView } from "./useMainView";

/**
 * The fragments are spread with mask: false, so their fields are part of this query's own type and
 * can be read directly, without useFragment. A field that the dashboard newly needs has to be
 * added here or in the fragment.
 */
const sensorsMainQuery = graphql`
  query SensorsMainContainer_online_Query(
    $mode: ModeInput!
    $filter: SensorDeviceFilter
    $scenarioEventsFilter: ScenarioEventsFilter
    $visualAlertFilter: VisualAlertDevicesFilter
  ) {
    sensorDevices(mode: $mode, filter: $filter) {
      id
      name
      userReadableId
      isActive
      lastReadTime
      lastConfigureTimestamp
      simulation
      batteryDrainVibration
      isInBlackout
      blackoutEndTimestamp
      readings {
        type
        value
        readingTimestamp
      }
      scenarioEvents(filter: $scenarioEventsFilter) {
        ...SensorsMainContainer_event @relay(mask: false)
      }
    }
    sensorHubs(mode: $mode) {
      id
      name
      isActive
      authTimestamp
      loRaNodeId
      scenarioEvents(filter: $scenarioEventsFilter) {
        ...SensorsMainContainer_event @relay(mask: false)
      }
    }
    allVisualAlertDevices(filter: $visualAlertFilter) {
      edges {
        node {
          ...LightCard_light @relay(mask: false)
        }
      }
    }
  }
`;

// The fields of an alert that the dashboard shows.
graphql`
  fragment SensorsMainContainer_event on ScenarioEvent {
    id
    isActive
    startTimestamp
    endTimestamp
    alertType
    readingType
    behavior
    reading
    secondReading
    value
    duration
    scenario {
      id
      conditionType
      window
    }
  }
`;

/**
 * Kept outside the component, so that each render passes the same object and not a new one. The
 * filter for current events applies to sensors and gateways alike, and unnamed sensors are not
 * asked for.
 */
const VARIABLES = {
  filter: { logicalFilter: { includeUnnamedSensorDevices: false } },
  scenarioEventsFilter: { isCurrent: true },
  visualAlertFilter: { isActive: true },
};

const SensorsMain = () => {
  const { colors } = useAppTheme();
  const temperatureScale = useSelector(selectPreferredTemperatureScale);
  const { timezone } = useSelector(selectSettings);
  // The view is null until it is known. Until then the page counts as loading and the content gets
  // no data.
  const [view, changeView] = useMainView();
  const query = usePollingQuery<SensorsMainContainer_online_Query>(sensorsMainQuery, VARIABLES, {
    intervalSeconds: POLLING_INTERVAL_SECONDS,
  });
  const devices = readDevices(query);
  // Draws the dashboard again each minute, since readings get old on screen while no newer ones come.
  useMinute();

  // Set by a refresh that somebody asked for, and cleared during rendering once the query no
  // longer loads. The condition on isAskedFor keeps that from repeating without end.
  const [isAskedFor, setIsAskedFor] = useState(false);
  // The sign of a refresh is for somebody who asked for it, not for the next poll.
  if (isAskedFor && !query.loading) setIsAskedFor(false);
  // The sign lasts only while the query reports loading. If retry() didn't raise that by the next
  // render, the sign would vanish at once.
  const refresh = () => {
    query.retry();
    setIsAskedFor(true);
  };
  // True only when there are devices to show but the latest attempt failed or the connection is
  // gone. With no devices at all, QueryState has to tell the user instead.
  const isOutdated = devices !== null && (query.offline || query.error !== null);

  // A poll that runs while data is on screen doesn't count as loading for the logger; only a
  // missing view or a first load does. The empty state needs fresh data: if an empty result is
  // outdated, the Dashboard is shown below the notice, since devices may have been added
  // meanwhile.
  return (
    <LoadingLogger
      loggerName="logSensors"
      signature={LOG_INDICES.DASHBOARD}
      additionalLogFields={{ mainView: view }}
      isLoading={view === null || (query.loading && query.data === null)}
    >
      <Page
        title={t("Sensors")}
        scrolls={false}
        actions={
          <SensorsMainActions
            devices={devices}
            changeView={changeView}
            isRefreshing={isAskedFor}
            refresh={refresh}
          />
        }
      >
        {isOutdated && (
          <Notice
            light
            isStrip
            text={t("This could not be brought up to date.")}
            actions={[{ title: t("Retry"), onPress: refresh }]}
          />
        )}
        <QueryState
          query={query}
          data={view && devices}
          offline={t("Viewing Sensors requires an internet connection.")}
        >
          {(shown) =>
            isNothingSetUp(shown) && !isOutdated ? (
              <SensorsMainEmptyState />
            ) : (
              <Dashboard
                {...shown}
                view={view ?? "CARD"}
                temperatureScale={temperatureScale}
                timezone={timezone}
                refreshControl={
                  <PullToRefresh refreshing={isAskedFor} onRefresh={refresh} color={colors.accent} />
                }
              />
            )
          }
        </QueryState>
      </Page>
    </LoadingLogger>
  );
};

/**
 * Invites the user to set up the first device. Somebody without the right to add devices sees the
 * button disabled and, below it, the text that explains why.
 */
const SensorsMainEmptyState = () => {
  const { startSetup } = useSensorNavigation();
  const canAdd = useSelector(selectMayAddDevices);
  return (
    <EmptyState
      icon="access-point"
      header={t("Peace of mind.")}
      caption={t(
        "Sensors identify problems before they become problems and immediately alert the right people.",
      )}
    >
      <Button disabled={!canAdd} onPress={startSetup}>
        {t("Get started")}
      </Button>
      {!canAdd && (
        <Text variant="body2" style={{ textAlign: "center" }}>
          {getAdminWarning()}
        </Text>
      )}
    </EmptyState>
  );
};

/**
 * SensorsMain has to be a child of the gate and not run beside it: its hooks, the polling among
 * them, start only when the gate renders its children. If the connection or the right is lost, the
 * gate shows another page, SensorsMain unmounts, and its local state starts afresh later.
 */
export const SensorsMainContainer = () => (
  <SensorsGate title={t("Sensors")}>
    <SensorsMain />
  </SensorsGate>
);
