import { useState } from "react";
import { graphql } from "react-relay";
import { useSelector } from "react-redux";
import { ErrorState, Loader, type PopupProps } from "../../components";
import { onError } from "../../core/logging";
import { selectSettings } from "../../core/settings";
import { t } from "../../core/translator";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import type { LoginResult } from "../login/loginFlow";
import { recordLogin } from "../login/Login";
import { SHOW_ALL, filterAndSortPeople, getTimeoutSeconds } from "../login/people";
import { readPerson } from "../readPerson";
import type { LoginContainerQuery } from "./__generated__/LoginContainerQuery.graphql";
import { LetterPad } from "./LetterPad";
import { LoginModal } from "./LoginModal";
import { type PersonWithPin, PinModal } from "./PinModal";
import { SelectPerson } from "./SelectPerson";

const query = graphql`
  query LoginContainerQuery($mode: ModeInput) {
    people(mode: $mode) {
      id
      firstName
      lastName
      pin
    }
  }
`;

interface Props extends PopupProps<LoginResult> {
  /** Somebody whose name was tapped already. */
  readonly selectedPersonId?: string;
}

/** The PIN login: first letter, name, PIN. */
export const LoginContainer = ({ selectedPersonId, cancel, complete }: Props) => {
  const { data, error, retry } = useLiveQuery<LoginContainerQuery>(query, {}, ["Person"]);
  const { employeeTimeout } = useSelector(selectSettings);
  const [filterBy, setFilterBy] = useState<string | null>(null);
  const [personId, setPersonId] = useState(selectedPersonId);
  const [failure, setFailure] = useState<unknown>(null);

  const people = data?.people?.filter((person) => person != null);
  const chosen = people?.find(({ id }) => id === personId);

  const signIn = async ({ id, pin }: PersonWithPin) => {
    recordLogin(id).catch((reason: unknown) => onError("login error", reason));
    try {
      const person = await readPerson(id);
      if (!person) throw new Error("The person is no longer there");
      complete({
        person: { ...person, pin },
        timeoutSeconds: getTimeoutSeconds(employeeTimeout, person.roles),
      });
    } catch (reason) {
      onError("login error", reason);
      setFailure(reason);
    }
  };

  if (failure || (error && !people))
    return (
      <LoginModal title={t("Login")} onHeaderIconPress={cancel}>
        <ErrorState
          onRetry={() => {
            setFailure(null);
            setPersonId(undefined);
            retry();
          }}
        />
      </LoginModal>
    );
  if (!people)
    return (
      <LoginModal title={t("Login")} onHeaderIconPress={cancel}>
        <Loader delay={100} />
      </LoginModal>
    );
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
  const found = filterAndSortPeople(people, filterBy);
  if (filterBy === null || found.length === 0)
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
      asList={filterBy === SHOW_ALL}
      onPress={({ id }) => setPersonId(id)}
      onBack={() => setFilterBy(null)}
    />
  );
};
