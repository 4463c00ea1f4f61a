import { useEffect, useEffectEvent } from "react";
import { useDispatch } from "react-redux";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { useLiveQuery } from "../../graphql/client/useLiveQuery";
import { updatePerson } from "../../state/auth/personAuth";
import type { readPersonQuery } from "../__generated__/readPersonQuery.graphql";
import { findPerson, personQuery } from "../readPerson";
import { useAuth } from "./AuthProvider";

/**
 * Whoever is signed in gets what changes in their record meanwhile, such as their rights and their picture, and is signed out when
 * they have left.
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
    // A row that is missing for a moment, such as during a new download, says nothing.
    if (data?.person?.isActive === false) logout(true);
    const latest = findPerson(data);
    if (latest && !isDeepEqual({ ...authedPerson, ...latest }, authedPerson)) dispatch(updatePerson(latest));
  });
  useEffect(() => {
    if (data) follow();
  }, [data]);
  return null;
};
