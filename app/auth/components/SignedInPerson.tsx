import { useEffect, useEffectEvent } from "react";
import { useDispatch } from "react-redux";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import { updatePerson } from "../../state/auth/personAuth";
import type { readPersonQuery } from "../__generated__/readPersonQuery.graphql";
import { findPerson, personQuery } from "../readPerson";
import { useAuth } from "./AuthProvider";

/**
 * Keeps the signed-in person up to date with the database, such as rights and picture. Signs out somebody who has left
 * the location.
 */
export const SignedInPerson = () => {
  const dispatch = useDispatch();
  const { authedPerson, authedPersonId, logout } = useAuth();
  const { data } = useLiveQuery<readPersonQuery>(
    personQuery,
    { id: authedPersonId ?? "" },
    { skip: authedPersonId === undefined },
  );
  const follow = useEffectEvent(() => {
    // Only an inactive row counts: a missing one may come back, for example after a new download.
    if (data?.person?.isActive === false) logout(true);
    const latest = findPerson(data);
    if (latest && !isDeepEqual({ ...authedPerson, ...latest }, authedPerson)) dispatch(updatePerson(latest));
  });
  useEffect(() => {
    if (data) follow();
  }, [data]);
  return null;
};
