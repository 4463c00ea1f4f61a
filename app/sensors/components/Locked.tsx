import { useSelector } from "react-redux";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { EmptyState } from "../../components";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/** In place of what only some people may do. Whoever was signed out signs in here and goes on. */
export const Locked = ({ header }: { readonly header: string }) => {
  const State = useSelector(selectAuthedPersonId) === undefined ? LoginFirst : EmptyState;
  return <State icon="lock-outline" header={header} />;
};
