/*
 * Shows one schedule in a drawer and deletes it on request. The type picks the mutation, since
 * one-time and repeating schedules are different records on the server. The delete runs through
 * useSave, which also gets the permission check; on success the drawer closes, on failure it stays
 * open, the list is read again and the error goes on to useSave to be explained.
 */
import { graphql } from "react-relay";
import { Divider, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { DetailsRow } from "../../components/DetailsSection";
import type { ScheduleDetails_deactivateSensorZoneBlackout_Mutation as DeleteRepeating } from "./__generated__/ScheduleDetails_deactivateSensorZoneBlackout_Mutation.graphql";
import type { ScheduleDetails_deleteSensorAlertDisable_Mutation as DeleteTemporary } from "./__generated__/ScheduleDetails_deleteSensorAlertDisable_Mutation.graphql";
import { type AlertSchedule, getAlertTypesText, getScheduleText, getScheduleTypeText } from "./schedules";
import { useEnsureMayTurnOff } from "./useEnsureMayTurnOff";

/**
 * Relay wants an operation's name to start with the module's name, and the generated types are
 * imported under the same name, so renaming the file means renaming both mutations too.
 */
const deleteTemporary = graphql`
  mutation ScheduleDetails_deleteSensorAlertDisable_Mutation($input: DeleteSensorAlertDisableInput!) {
    deleteSensorAlertDisable(input: $input) {
      sensorAlertDisable {
        id
      }
    }
  }
`;

const deleteRepeating = graphql`
  mutation ScheduleDetails_deactivateSensorZoneBlackout_Mutation($input: DeactivateSensorZoneBlackoutInput!) {
    deactivateSensorZoneBlackout(input: $input) {
      sensorZoneBlackout {
        id
      }
    }
  }
`;

interface Props extends PopupProps {
  readonly schedule: AlertSchedule;
  /** Reads the schedules again. */
  readonly refresh: () => void;
}

/** Shows when alerts are off, and lets people turn them on again. */
export const ScheduleDetails = ({ schedule, refresh, open, cancel, requestClose }: Props) => {
  const { id, type } = schedule;
  const ensureMayTurnOff = useEnsureMayTurnOff();
  const { save, isSaving } = useSave(
    async (commit) => {
      // Both mutations need nothing but the id, so they share these options.
      const write = { variables: { id }, online: true };
      try {
        if (type === "temporary") await commit<DeleteTemporary>({ ...write, mutation: deleteTemporary });
        else await commit<DeleteRepeating>({ ...write, mutation: deleteRepeating });
      } catch (error) {
        // Somebody else may have deleted the schedule already.
        refresh();
        // Thrown on so that useSave can show the failure and offer another try. Swallowed here, it
        // would let requestClose below run as if the schedule were gone.
        throw error;
      }
      // Reached only when the commit has succeeded. The refresh above is for the failed case
      // alone.
      requestClose();
    },
    {
      ensure: ensureMayTurnOff,
      event: "ALERT_SCHEDULE_NOT_DELETED",
      text: explainFailure(t("The schedule could not be deleted.")),
      log: logSensors,
    },
  );
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={t("Alerts Off")} onClose={requestClose} />
      <Divider />
      <Drawer.Content>
        <DetailsRow label={t("Schedule")}>{getScheduleTypeText(schedule)}</DetailsRow>
        <DetailsRow label={t("Time")}>{getScheduleText(schedule)}</DetailsRow>
        <DetailsRow label={t("Alert types")}>{getAlertTypesText(schedule)}</DetailsRow>
        {schedule.type === "temporary" && schedule.reason && (
          <DetailsRow label={t("Reason")}>{schedule.reason}</DetailsRow>
        )}
      </Drawer.Content>
      <Drawer.FooterButton
        color="red"
        text={t("Delete")}
        loading={isSaving}
        disabled={isSaving}
        onPress={() => void save()}
      />
    </Drawer>
  );
};
