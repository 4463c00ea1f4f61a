import { useDispatch, useSelector } from "react-redux";
import { useAuth } from "../../auth/components/AuthProvider";
import { beginSession } from "../../auth/login/Login";
import { Button } from "../../components";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { pause } from "../../core/async/pause";
import { onError } from "../../core/logging";
import { t } from "../../core/translator";
import { userLogin } from "../../state/auth/personAuth";
import { selectSettings } from "../../state/settings/companySettings";
import type { ClockPerson } from "../home/usePeople";
import type { ClockAction } from "../rules/types";

interface Props {
  readonly person: ClockPerson;
  readonly type: ClockAction;
  readonly hasEnteredPin: boolean;
  readonly close: () => void;
}

/**
 * After clocking in people can go on to their lists, and after clocking out they can sign out. On somebody's own device
 * there are no buttons.
 */
export const SuccessModalButtons = ({ person, type, hasEnteredPin, close }: Props) => {
  const { authedPersonId, isAuthed, isSharedDevice, login, logout } = useAuth();
  const { employeeTimeout } = useSelector(selectSettings);
  const dispatch = useDispatch();
  if (!isSharedDevice) return null;

  const signIn = async () => {
    close();
    // Without a PIN of their own that is recent, as when an admin has clocked them in, they have to log in.
    if (!hasEnteredPin) return login(undefined, person.id);
    if (isAuthed) {
      logout();
      // The sign-out happens once others have saved what they hold.
      await pause(0);
    }
    try {
      const session = await beginSession(person.id, employeeTimeout);
      dispatch(userLogin(session.person, session.timeoutSeconds));
    } catch (error) {
      onError("login error", error);
      SnackbarManager.show(t("That did not work. Please log in with your PIN."));
    }
  };
  if (person.id === authedPersonId)
    return (
      <Button
        outlined
        type="gray"
        onPress={() => {
          close();
          logout();
        }}
      >
        {t("Logout").toUpperCase()}
      </Button>
    );
  if (type !== "CLOCK_IN") return null;
  return (
    <Button outlined type="gray" onPress={() => void signIn()}>
      {t("Login").toUpperCase()}
    </Button>
  );
};
