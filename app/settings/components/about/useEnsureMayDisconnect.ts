import { graphql } from "relay-runtime";
import { getAdminsOnly } from "../../../auth/components/AdminNotice";
import { useAuth } from "../../../auth/components/AuthProvider";
import { sendWhatWaits } from "../../../auth/mayLeaveLocation";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { onError } from "../../../core/logging";
import { getCurrentModeInput } from "../../../graphql/client/currentMode";
import { localEnvironment } from "../../../graphql/client/environments";
import { fetchQueryData } from "../../../graphql/client/fetchQueryData";
import { getUserPermissions, MODIFY_LOCATION } from "../../../state/auth/permissions";
import { currentUserHasPermission } from "../../../state/auth/personAuth";
import type { useEnsureMayDisconnectQuery as Query } from "./__generated__/useEnsureMayDisconnectQuery.graphql";

const peopleQuery = graphql`
  query useEnsureMayDisconnectQuery($mode: ModeInput!) {
    people(mode: $mode) {
      id
      roles {
        id
        isDeviceAdmin
      }
    }
  }
`;

const hasAnybodyTheRight = async (): Promise<boolean> => {
  try {
    const data = await fetchQueryData<Query>(localEnvironment, peopleQuery, { mode: getCurrentModeInput() });
    return data?.people?.some((person) => getUserPermissions(person).includes(MODIFY_LOCATION)) ?? false;
  } catch (error) {
    onError("PEOPLE_NOT_READ", error);
    return false;
  }
};

/**
 * Asks for the right to take the device out of its location, where several people use it. Goes on without where nobody
 * could have it, or such a device would stay for ever.
 */
export const useEnsureMayDisconnect = (): (() => Promise<boolean>) => {
  const { isSharedDevice } = useAuth();
  const ensureRight = useEnsureRight(
    (state) => currentUserHasPermission(state, MODIFY_LOCATION),
    getAdminsOnly(),
  );
  return async () => {
    if (!isSharedDevice || !(await hasAnybodyTheRight())) return true;
    if (!(await ensureRight())) return false;
    // The login is a change too, and the device leaves only once all changes are sent.
    await sendWhatWaits();
    return true;
  };
};
