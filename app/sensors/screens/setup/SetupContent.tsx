/*
 * Holds the state of the whole setup and shows the page it names: details, replacement or adding.
 * Children don't navigate between these pages themselves; they send partial changes to one
 * function, and the new state decides what is drawn. A live query supplies the sensors, which are
 * split into added and nearby ones for the two forms, and also the name for the title. The forms
 * are for people with the right to add devices, while the details page is not locked here.
 */
import { type ReactNode, useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Page } from "../../../components/Page";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { QueryState, useIsOffline, useLiveQuery } from "../../../graphql/client";
import { useHistory } from "../../../router";
import { selectPreferredTemperatureScale } from "../../../state/settings/selectors";
import { Locked } from "../../components/Locked";
import { WhileOnline } from "../../components/WhileOnline";
import type { TemperatureScale } from "../../constants";
import { SENSOR_ROUTES } from "../../paths";
import { selectMayAddDevices } from "../../rights";
import { selectSensorTemplate } from "../../state/sensorTemplate";
import { SensorDetailsPage } from "../details/SensorDetailsPage";
import type { SetupContent_online_Query } from "./__generated__/SetupContent_online_Query.graphql";
import { AddSensorPage } from "./AddSensorPage";
import { ReplaceSensorPage } from "./ReplaceSensorPage";
import { hasBegun, type Setup } from "./setup";
import { SetupActions } from "./SetupActions";

const sensorsQuery = graphql`
  query SetupContent_online_Query($mode: ModeInput!, $filter: SensorDeviceFilter) {
    sensorDevices(mode: $mode, filter: $filter) {
      id
      name
      userReadableId
      isActive
      readings {
        type
        value
        readingTimestamp
      }
    }
  }
`;

/** Also asks for sensors that gateways hear but nobody has added. Those have no name. */
const WITH_UNNAMED = { logicalFilter: { includeUnnamedSensorDevices: true } };

type Sensor = NonNullable<SetupContent_online_Query["response"]["sensorDevices"]>[number];

/**
 * A sensor with a name and isActive true is added; one without a name, or with an empty one, is
 * nearby, whatever its isActive says. A named sensor that is inactive lands in neither list.
 */
const sortSensors = (sensors: readonly Sensor[]) => ({
  added: sensors.filter(({ name, isActive }) => name && isActive),
  nearby: sensors.filter(({ name }) => !name),
});

export const SetupContent = ({ start }: { readonly start: Setup }) => {
  const history = useHistory();
  const isOffline = useIsOffline();
  const preferredScale = useSelector(selectPreferredTemperatureScale);
  // Starts from the preferred scale, then goes its own way: a choice in the menu lasts as long as
  // this component and doesn't alter the setting.
  const [scale, setScale] = useState<TemperatureScale>(preferredScale);
  const [setup, setSetup] = useState(start);
  // As it was chosen for this sensor: the next person may choose another one while this page waits.
  const [template] = useState(useSelector(selectSensorTemplate));
  // Builds on the latest state, not on the one last drawn. ReplaceSensorPage calls onType("") and
  // onEnd() in a row; spreading the drawn setup instead would let the second call bring back the
  // typed id that the first had cleared.
  const change = (changes: Partial<Setup>) => setSetup((known) => ({ ...known, ...changes }));
  const stopEditing = () => change({ isEditing: false });
  const leave = () => history.goUp(SENSOR_ROUTES.ROOT_LOCATION);

  // Runs on the details page as well, where the lists aren't drawn, because the title and the
  // message after a deletion need the name.
  const query = useLiveQuery<SetupContent_online_Query>(
    sensorsQuery,
    { filter: WITH_UNNAMED },
    { online: true, tables: ["SensorZone", "SensorZoneInstance"] },
  );
  const { page, sensorId, isEditing } = setup;
  // Empty while the query has no data, when no sensor has this id, and when the sensor has no
  // name. The texts below then fall back to "Sensor".
  const name = query.data?.sensorDevices?.find(({ id }) => id === sensorId)?.name ?? "";

  const getTitle = (): string => {
    if (page === "DETAILS") return isEditing ? t("Edit Sensor") : name || t("Sensor");
    return page === "REPLACE" ? t("Replace Sensor") : t("Add Sensor");
  };
  // QueryState calls this with the sorted lists. What people type is written to the setup and not
  // kept in the forms, so it survives when a form is taken down and drawn again.
  const renderSetup = (sensors: ReturnType<typeof sortSensors>) => {
    if (page === "REPLACE")
      return (
        <ReplaceSensorPage
          sensorId={sensorId}
          name={name}
          typedId={setup.hardwareId}
          onType={(hardwareId) => change({ hardwareId })}
          sensors={sensors}
          onEnd={() => change({ page: "DETAILS" })}
        />
      );
    return <AddSensorPage {...{ setup, template, sensors, leave }} onChange={change} />;
  };
  // Going back while editing ends the editing first, and a second step leaves the page. Offline,
  // the bar has no buttons.
  return (
    <Page
      title={getTitle()}
      parent={isEditing ? stopEditing : leave}
      scrolls={false}
      actions={
        !isOffline && (
          <SetupActions
            setup={setup}
            sensorName={name || t("Sensor")}
            isRefreshing={query.loading}
            scale={scale}
            onScaleChange={setScale}
            onChange={change}
            onDeleted={leave}
          />
        )
      }
    >
      <WhileOnline>
        {page === "DETAILS" && (
          <SensorDetailsPage
            sensorDeviceId={sensorId}
            temperatureScale={scale}
            isEditing={isEditing}
            stopEditing={stopEditing}
          />
        )}
        {page !== "DETAILS" && (
          <ForManagers isUnsaved={hasBegun(setup)}>
            <QueryState
              query={query}
              data={query.data?.sensorDevices && sortSensors(query.data.sensorDevices)}
            >
              {renderSetup}
            </QueryState>
          </ForManagers>
        )}
      </WhileOnline>
    </Page>
  );
};

interface ForManagersProps {
  /**
   * Comes from hasBegun, which judges the setup held by SetupContent.
   */
  readonly isUnsaved: boolean;
  readonly children: ReactNode;
}

/**
 * Locks the forms for people without the right. Somebody who was signed out finds their entries again after signing in.
 */
const ForManagers = ({ isUnsaved, children }: ForManagersProps) => {
  // Stands before the check of the right, so it also runs while the lock is shown. The entries
  // themselves are kept above this component, which is why locking doesn't lose them.
  useUnsaved(isUnsaved);
  return useSelector(selectMayAddDevices) ? (
    children
  ) : (
    <Locked header={t("Only people who manage sensors can add or replace them.")} />
  );
};
