import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { getFullName } from "../../../core/text/names";
import { useEmployees } from "../../../people/EmployeesContext";
import { EmployeeSelectorContainer } from "../../../people/EmployeeSelectorContainer";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { ProxyAppBar } from "../../components/ProxyAppBar";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";

/** The path of this screen for another person; without an id, that of the manager's own one. */
type GetPath = (personId: string | undefined) => string;

/** Lets a manager choose a person, and opens the screen for them. */
export const useActAs = (getPath: GetPath): (() => void) => {
  const ownPersonId = useSelector(selectAuthedPersonId);
  const isActing = useProxyPersonId() !== undefined;
  const { pushLeft, pushRight, replace } = useAnimatedRouter();
  const { showPortal } = usePromisePortal();
  const open = (personId: string) => {
    const state = { proxyModeForPersonId: personId };
    if (personId === ownPersonId) pushLeft(getPath(undefined));
    else if (isActing) replace(getPath(personId), state);
    else pushRight(getPath(personId), { state });
  };
  return () => showPortal(EmployeeSelectorContainer, { onChange: ({ value }) => open(value) });
};

interface Props {
  readonly personId: string;
  readonly getPath: GetPath;
}

/** Shows for whom a manager acts, and lets them choose somebody else. */
export const ProxyBar = ({ personId, getPath }: Props) => {
  const person = useEmployees()?.find(({ id }) => id === personId);
  const { goBackLeft } = useAnimatedRouter();
  return <ProxyAppBar name={getFullName(person)} onNamePress={useActAs(getPath)} onDonePress={goBackLeft} />;
};
