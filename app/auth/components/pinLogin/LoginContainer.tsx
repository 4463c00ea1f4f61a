import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { Button, ErrorState, type PopupProps, usePromisePortal } from "../../../components";
import { useIsForAll } from "../../../components/portal/PromisePortal";
import { TechnicalDetailsModal } from "../../../components/TechnicalDetailsModal";
import { useAbandoned } from "../../../components/useAbandoned";
import { attempt } from "../../../core/async/attempt";
import { onError } from "../../../core/logging";
import { getErrorMessage } from "../../../core/text/errorMessage";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { prepareToWrite } from "../../../graphql/client/networkLocal";
import { useEmployeesQuery } from "../../../people/EmployeesContext";
import { selectSettings } from "../../../state/settings/companySettings";
import { beginSession } from "../../login/Login";
import type { LoginResult } from "../../login/loginFlow";
import { SHOW_ALL, filterAndSortPeople } from "../../login/people";
import { LetterPad } from "./LetterPad";
import { LoginModal, useModalSize } from "./LoginModal";
import { PinModal } from "./PinModal";
import { FACES, SelectPerson } from "./SelectPerson";
import type { PersonWithPin } from "./usePinEntry";

interface Props extends PopupProps<LoginResult> {
  /** Global id of a person whose name was tapped already. */
  readonly selectedPersonId?: string;
}

/** In milliseconds. */
const LONGEST_PAUSE = 30_000;

/** The steps of the login: first letter, name, PIN. A small team chooses among all names at once. */
export const LoginContainer = ({ selectedPersonId, cancel, complete }: Props) => {
  useIsForAll();
  // Whoever finds it open later would do, in their own name, what somebody else had tapped before it.
  useAbandoned({ longestPause: LONGEST_PAUSE, leave: cancel });
  const { employees: people, query } = useEmployeesQuery();
  const { employeeTimeout } = useSelector(selectSettings);
  const [filterBy, setFilterBy] = useState<string | null>(null);
  const [personId, setPersonId] = useState(selectedPersonId);
  const mostFaces = FACES[useModalSize()];
  const [failure, setFailure] = useState<unknown>(null);

  // Loads the mutations now, since the login is recorded at the last digit of the PIN and must not wait for them.
  useEffect(() => void attempt("MUTATIONS_NOT_LOADED", prepareToWrite), []);

  const chosen = people?.find(({ id }) => id === personId);

  const signIn = async ({ id, pin }: PersonWithPin) => {
    try {
      const { person, timeoutSeconds } = await beginSession(id, employeeTimeout);
      complete({ person: { ...person, pin }, timeoutSeconds });
    } catch (reason) {
      onError("login error", reason);
      setFailure(reason);
    }
  };

  if (failure || !people) {
    const startAgain = () => {
      setFailure(null);
      setPersonId(undefined);
      query.retry();
    };
    const failed = <LoginFailure error={failure ?? query.error} onRetry={startAgain} />;
    return (
      <LoginModal title={t("Login")} cancel={cancel}>
        {failure ? failed : <QueryState query={query} data={people} failed={failed} />}
      </LoginModal>
    );
  }
  if (chosen)
    return (
      <PinModal
        key={chosen.id}
        person={chosen}
        onCorrectPinEntry={() => void signIn(chosen)}
        onGoBack={() => setPersonId(undefined)}
        cancel={cancel}
      />
    );
  const isSmallTeam = people.length > 0 && people.length <= mostFaces;
  const found = filterAndSortPeople(people, isSmallTeam ? null : filterBy);
  if (!isSmallTeam && (filterBy === null || found.length === 0))
    return (
      <LetterPad
        filterBy={filterBy}
        hasNames={(key) => filterAndSortPeople(people, key).length > 0}
        onPress={setFilterBy}
        cancel={cancel}
      />
    );
  return (
    <SelectPerson
      people={found}
      asList={!isSmallTeam && filterBy === SHOW_ALL}
      onPress={({ id }) => setPersonId(id)}
      onBack={isSmallTeam ? undefined : () => setFilterBy(null)}
      cancel={cancel}
    />
  );
};

interface FailureProps {
  readonly error: unknown;
  readonly onRetry: () => void;
}

const LoginFailure = ({ error, onRetry }: FailureProps) => {
  const { showPortal } = usePromisePortal();
  const message = getErrorMessage(error);
  return (
    <ErrorState onRetry={onRetry}>
      <Button asLink onPress={() => showPortal(TechnicalDetailsModal, { message })}>
        {t("View details")}
      </Button>
    </ErrorState>
  );
};
