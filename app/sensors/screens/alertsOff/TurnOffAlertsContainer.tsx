/*
 * Reads the sensors, holds the draft of the form and saves it. At each draw the form gets a draft
 * derived from the state, without the chosen sensors that are gone, and its edits come back
 * through setDraft. A press on the button checks the permission and the draft, then sends one of
 * two mutations depending on whether the draft repeats, and once that has succeeded shows a
 * message and closes the drawer. A failed save leaves the drawer open.
 */
import { useState } from "react";
import { graphql } from "react-relay";
import { Divider, IconButton, type PopupProps, usePromisePortal } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { Drawer } from "../../../components/Drawer";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { useUnsaved } from "../../../components/useUnsaved";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { QueryState, useQuery, useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import type { TurnOffAlertsContainer_createSensorAlertDisable_Mutation as CreateTemporary } from "./__generated__/TurnOffAlertsContainer_createSensorAlertDisable_Mutation.graphql";
import type { TurnOffAlertsContainer_createSensorZoneBlackout_Mutation as CreateRepeating } from "./__generated__/TurnOffAlertsContainer_createSensorZoneBlackout_Mutation.graphql";
import type { TurnOffAlertsContainer_online_Query } from "./__generated__/TurnOffAlertsContainer_online_Query.graphql";
import { checkCanBeSaved, checkRepeats, getTimeOfDay, startDraft, WEEK } from "./draft";
import { TurnOffAlerts } from "./TurnOffAlerts";
import { useEnsureMayTurnOff } from "./useEnsureMayTurnOff";

const query = graphql`
  query TurnOffAlertsContainer_online_Query($filter: SensorDeviceFilter, $mode: ModeInput!) {
    sensorDevices(mode: $mode, filter: $filter) {
      id
      name
      isActive
    }
  }
`;

/**
 * One call covers all the chosen sensors, whereas createRepeating takes a single one.
 */
const createTemporary = graphql`
  mutation TurnOffAlertsContainer_createSensorAlertDisable_Mutation($input: CreateSensorAlertDisableInput!) {
    createSensorAlertDisable(input: $input) {
      sensorAlertDisables {
        id
      }
    }
  }
`;

const createRepeating = graphql`
  mutation TurnOffAlertsContainer_createSensorZoneBlackout_Mutation($input: CreateSensorZoneBlackoutInput!) {
    createSensorZoneBlackout(input: $input) {
      sensorZoneBlackout {
        id
      }
    }
  }
`;

/**
 * Asks the server to leave unnamed sensors out. Kept outside the component, so each draw passes
 * the same object.
 */
const NAMED = { logicalFilter: { includeUnnamedSensorDevices: false } };

interface Props extends PopupProps {
  /** Sensors that are chosen already. */
  readonly selectedDeviceIds?: readonly string[];
}

/** Turns alerts of sensors off, once or repeatedly. */
export const TurnOffAlertsContainer = ({ selectedDeviceIds = [], open, cancel, requestClose }: Props) => {
  const { showPortal } = usePromisePortal();
  const ensureMayTurnOff = useEnsureMayTurnOff();
  const sensors = useQuery<TurnOffAlertsContainer_online_Query>(query, { filter: NAMED });
  // The initialiser runs once, so this object stays the same for the life of the form and marks
  // the state without edits.
  const [initial] = useState(() => startDraft(selectedDeviceIds));
  const [entered, setDraft] = useState(initial);
  // Compares objects, not values: an edit counts as unsaved even when the old value is put back.
  useUnsaved(entered !== initial);
  const devices = (sensors.data?.sensorDevices ?? []).flatMap(({ id, name, isActive }) =>
    name && isActive ? { id, name } : [],
  );
  // Somebody may have deleted a chosen sensor meanwhile.
  const isThere = (sensorId: string) => devices.some(({ id }) => id === sensorId);
  // Filtered at each draw and not in the state, because the list is empty while the sensors are
  // being read and a sensor chosen in advance would be lost. An edit stores the filtered draft,
  // and from then on the missing sensors are out of the state as well.
  const draft = { ...entered, sensorIds: entered.sensorIds.filter(isThere) };

  const ensureCanBeSaved = async () => {
    if (!(await ensureMayTurnOff())) return false;
    // The end may have passed since the form was drawn. Drawn anew, it says so.
    if (!checkCanBeSaved(draft)) setDraft({ ...draft });
    // Judged at the moment of the press, since a button that was enabled when drawn may be out of
    // date. With an end at 10:30 and the form left open until then, the save is refused and
    // nothing is sent.
    return checkCanBeSaved(draft);
  };
  const { save, isSaving } = useSave(
    async (commit) => {
      const { sensorIds, start, end, alertTypes, reason, repetition } = draft;
      if (checkRepeats(draft)) {
        // Alert types and reason aren't part of this mutation, and the dates of start and end are
        // dropped: 9:30 AM becomes 09:30:00. It takes one sensor; a repeating draft with two keeps
        // the button disabled.
        await commit<CreateRepeating>({
          mutation: createRepeating,
          variables: {
            sensorDeviceId: sensorIds[0] ?? "",
            startTime: getTimeOfDay(start),
            endTime: getTimeOfDay(end),
            daysOfTheWeek: repetition.option === "every_day" ? WEEK : repetition.days,
          },
          online: true,
        });
      } else {
        await commit<CreateTemporary>({
          mutation: createTemporary,
          variables: {
            sensorDeviceIds: sensorIds,
            startTimestamp: start,
            endTimestamp: end,
            readingTypes: alertTypes,
            reason: reason.trim(),
          },
          online: true,
        });
      }
      // Both steps come after the commit, so a rejected save skips them and the entries stay on
      // the screen.
      SnackbarManager.show(t("The schedule was saved."));
      requestClose();
    },
    {
      ensure: ensureCanBeSaved,
      event: "ALERTS_NOT_TURNED_OFF",
      text: explainFailure(t("The alerts could not be turned off.")),
      log: logSensors,
    },
  );
  const explain = () =>
    showPortal(AlertModal, {
      title: t("Effect of turning off alerts"),
      text: t(
        "No alert will be created when alerts are OFF even if alert conditions are met. Sensors continue to record temperature and humidity readings while alerts are OFF.",
      ),
      dismissText: t("Ok, got it"),
    });
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={t("Turn off alerts")}
        onClose={requestClose}
        rightItem={
          <IconButton
            iconName="information-outline"
            accessibilityLabel={t("Effect of turning off alerts")}
            onPress={explain}
          />
        }
      />
      <Divider />
      <QueryState
        query={sensors}
        data={sensors.data?.sensorDevices}
        empty={t("There are no sensors yet.")}
        failed={t("The sensors could not be read")}
        offline={t("Viewing Sensors requires an internet connection.")}
      >
        {() => (
          <>
            <TurnOffAlerts sensors={devices} draft={draft} onChange={setDraft} />
            <Drawer.FooterButton
              text={t("Turn off alerts")}
              loading={isSaving}
              disabled={isSaving || !checkCanBeSaved(draft)}
              onPress={() => void save()}
            />
          </>
        )}
      </QueryState>
    </Drawer>
  );
};
