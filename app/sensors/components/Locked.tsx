import { useSelector } from "react-redux";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { EmptyState } from "../../components";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/** Shown in place of a screen that only some people may use. Somebody who was signed out can sign in here and go on. */
export const Locked = ({ header }: { readonly header: string }) => {
  const State = useSelector(selectAuthedPersonId) === undefined ? LoginFirst : EmptyState;
  return <State icon="lock-outline" header={header} />;
};
