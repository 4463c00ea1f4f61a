/*
 * Lets a person pick one of the active sensor zones and connects it to an item template. The query
 * fills a list of radio buttons, the choice is kept in the drawer's state, and Save sends it in a
 * mutation. The popup completes after the mutation has gone through. While it runs, a loader takes
 * the place of the list and Save is disabled.
 */
import { useState } from "react";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Divider, EmptyState, Loader, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { SingleSelectRadioButtons } from "../../../components/RadioButtons";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { QueryState, useQuery, useSave } from "../../../graphql/client";
import { selectIsSensorAdmin } from "../../../state/auth/personAuth";
import type { AssignSensorDrawer_online_Mutation as Mutation } from "./__generated__/AssignSensorDrawer_online_Mutation.graphql";
import type { AssignSensorDrawer_online_Query as Query } from "./__generated__/AssignSensorDrawer_online_Query.graphql";

const sensorZonesQuery = graphql`
  query AssignSensorDrawer_online_Query($mode: ModeInput!, $filter: SensorZoneFilter) {
    sensorZones(mode: $mode, filter: $filter) {
      id
      name
      device {
        id
        userReadableId
      }
    }
  }
`;

/**
 * Asks for the template's id and its new zone, so that Relay updates the template's record in the
 * store and components that read its zone are drawn again.
 */
const connectSensorMutation = graphql`
  mutation AssignSensorDrawer_online_Mutation($input: ConnectSensorInput!) {
    connectSensor(input: $input) {
      itemTemplate {
        id
        sensorZone {
          id
          name
        }
      }
    }
  }
`;

/**
 * Stands outside the component, so that every render passes the same object.
 */
const filter = { isActive: true };

interface Props extends PopupProps {
  readonly itemTemplateId: string;
}

/** Connects an item to a sensor, in this list and in all later ones. */
export const AssignSensorDrawer = ({ itemTemplateId, open, requestClose, cancel, complete }: Props) => {
  const query = useQuery<Query>(sensorZonesQuery, { filter });
  // Null until a zone is picked, which keeps Save disabled. The state belongs to the drawer and
  // not to the list, so the choice is still there when the loader gives way to the list after a
  // failed save.
  const [selected, setSelected] = useState<string | null>(null);
  const ensureSensorAdmin = useEnsureRight(
    selectIsSensorAdmin,
    t("Only people who manage sensors can connect them."),
  );
  const { save, isSaving } = useSave(
    async (commit) => {
      // The disabled button already prevents this. The check also narrows the type to a string for
      // the mutation's input.
      if (selected === null) return;
      await commit<Mutation>({
        mutation: connectSensorMutation,
        variables: { itemTemplateId, sensorZoneId: selected },
      });
      // Comes after the awaited commit: if that throws, this line is not reached and the drawer is
      // not completed.
      complete();
    },
    {
      ensure: ensureSensorAdmin,
      event: "SENSOR_NOT_CONNECTED",
      text: t("The sensor was not connected. Please check the connection and try again."),
      log: logSensors,
    },
  );
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Select a sensor")} onClose={requestClose} />
      <Divider />
      {isSaving ? (
        <Loader />
      ) : (
        <QueryState
          query={query}
          data={query.data?.sensorZones}
          empty={<EmptyState icon="access-point" header={t("No sensors found")} />}
          offline={t("Sensors can be connected when there is a connection.")}
        >
          {(zones) => (
            <SingleSelectRadioButtons
              accessibilityLabel={t("Select a sensor")}
              data={zones.map(({ id, name, device }) => ({
                value: id,
                label: name ?? "",
                details: device?.userReadableId ?? undefined,
              }))}
              value={selected}
              onValueChange={setSelected}
            />
          )}
        </QueryState>
      )}
      <Drawer.FooterButton
        text={t("Save")}
        disabled={isSaving || selected === null}
        onPress={() => void save()}
      />
    </Drawer>
  );
};
