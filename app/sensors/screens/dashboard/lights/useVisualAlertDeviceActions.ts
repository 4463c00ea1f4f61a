/*
 * Two hooks that add and delete a notification light through GraphQL mutations. Each hands
 * `useSave` a function that commits, along with the same check of rights and the sensor logger.
 * They differ in how a failure is told: deleting has one fixed text, while adding opens a dialog
 * with the message of the error.
 */
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../../auth/useEnsureRight";
import { usePromisePortal } from "../../../../components";
import { logSensors } from "../../../../core/logging";
import { t } from "../../../../core/translator";
import { useSave } from "../../../../graphql/client";
import { getAdminWarning, selectMayAddDevices } from "../../../rights";
import type { useVisualAlertDeviceActions_create_Mutation as CreateMutation } from "./__generated__/useVisualAlertDeviceActions_create_Mutation.graphql";
import type { useVisualAlertDeviceActions_delete_Mutation as DeleteMutation } from "./__generated__/useVisualAlertDeviceActions_delete_Mutation.graphql";
import { VisualAlertDeviceErrorModal } from "./VisualAlertDeviceErrorModal";

/**
 * Selects the group with its `id` beside the light, so that Relay can file both records under
 * their ids.
 */
const createVisualAlertDeviceMutation = graphql`
  mutation useVisualAlertDeviceActions_create_Mutation($input: CreateVisualAlertDeviceInput!) {
    createVisualAlertDevice(input: $input) {
      visualAlertDevice {
        id
        devEUI
        lastEnqueueTimestamp
        name
        visualAlertDeviceGroup {
          id
          currentState
        }
      }
    }
  }
`;

const deleteVisualAlertDeviceMutation = graphql`
  mutation useVisualAlertDeviceActions_delete_Mutation($input: DeleteVisualAlertDeviceInput!) {
    deleteVisualAlertDevice(input: $input) {
      visualAlertDevice {
        id
      }
    }
  }
`;

/**
 * A hook itself, so both callers have to run it on each render and not inside a handler. The
 * warning is built at that time too, not once when the module loads.
 */
const useEnsureMayChange = () => useEnsureRight(selectMayAddDevices, getAdminWarning());

interface NewLight {
  readonly devEUI: string;
  readonly name: string;
}

/** Adds a light. After a failure a dialog says why, and the form behind it keeps what was scanned and typed. */
export const useCreateVisualAlertDevice = (light: NewLight, onCreated: () => void) => {
  const { showPortal } = usePromisePortal();
  return useSave(
    async (commit) => {
      // Has to be awaited: a rejected commit then skips `onCreated`, which leaves the form as it
      // is.
      await commit<CreateMutation>({
        mutation: createVisualAlertDeviceMutation,
        variables: light,
        online: true,
        withoutClientMutationId: true,
      });
      onCreated();
    },
    {
      ensure: useEnsureMayChange(),
      event: "setup-visual-alert-device-failed",
      log: logSensors,
      // The dialog already carries the message, so null is returned in place of a text.
      text: ({ message }) => {
        showPortal(VisualAlertDeviceErrorModal, { errorMessage: message });
        return null;
      },
    },
  );
};

/**
 * The id is bound when the hook is called, so each light needs a call of its own.
 */
export const useDeleteVisualAlertDevice = (id: string) =>
  useSave(
    (commit) =>
      commit<DeleteMutation>({
        mutation: deleteVisualAlertDeviceMutation,
        variables: { id },
        online: true,
        withoutClientMutationId: true,
      }),
    {
      ensure: useEnsureMayChange(),
      event: "VISUAL_ALERT_DEVICE_NOT_DELETED",
      log: logSensors,
      text: t("The notification light could not be deleted."),
    },
  );
