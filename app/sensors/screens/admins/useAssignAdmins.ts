/*
 * Gives a screen an `assign` function that stores the sensor admins with their new contact details
 * and then moves on to the gateway steps. The right to do so is handed to `useSave` as `ensure`,
 * along with the text and log for a failure. Navigation follows the commit, so a failed save
 * leaves the person on the form.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { useHistory, useIsStillHere } from "../../../router";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { selectIsSensorAdmin } from "../../../state/auth/personAuth";
import { selectShouldShowSensorGatewayOptions } from "../../../state/settings/selectors";
import { GATEWAYS } from "../../paths";
import { getAdminWarning } from "../../rights";
import type {
  useAssignAdmins_online_Mutation as Mutation,
  AssignSensorAdminsInput,
} from "./__generated__/useAssignAdmins_online_Mutation.graphql";

/**
 * The location id isn't part of this, since the hook adds it from the store.
 */
type Admins = Pick<AssignSensorAdminsInput, "sensorAdmins" | "sensorAdminEmails" | "sensorAdminPhones">;

/** Saves who is told of alerts, and leads on to the set-up of a gateway. */
export const useAssignAdmins = (getAdmins: () => Admins) => {
  const history = useHistory();
  const isStillHere = useIsStillHere();
  const locationId = useSelector(selectLocationId);
  const hasOptions = useSelector(selectShouldShowSensorGatewayOptions);
  const ensureAdmin = useEnsureRight(selectIsSensorAdmin, getAdminWarning());
  const { save: assign, isSaving } = useSave(
    async (commit) => {
      // `getAdmins` is called at the time of saving and not while rendering. The mutation asks for
      // the config's id along with its admins, so that Relay can update the record it already
      // holds.
      await commit<Mutation>({
        mutation: graphql`
          mutation useAssignAdmins_online_Mutation($input: AssignSensorAdminsInput!) {
            assignSensorAdmins(input: $input) {
              sensorsConfig {
                id
                sensorAdmins {
                  id
                }
              }
            }
          }
        `,
        variables: { locationId: locationId ?? "", ...getAdmins() },
        online: true,
      });
      // The person may have gone elsewhere while the save was under way, and a push would then
      // pull them away from there.
      if (isStillHere()) history.push(hasOptions ? GATEWAYS.GATEWAY_OPTIONS : GATEWAYS.ADD_LORA_GATEWAY);
    },
    {
      ensure: ensureAdmin,
      event: "SENSOR_ADMINS_NOT_SAVED",
      text: ({ message }) => t("The Sensors Admins could not be saved: %{message}", { message }),
      log: logSensors,
    },
  );
  return { assign, isSaving };
};
