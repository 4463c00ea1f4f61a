import { useEffect } from "react";
import { useStable } from "../../components/useStable";
import { leaving } from "../login/leaving";

/** Calls `leave` while somebody is signed out, so that the next person doesn't find what was theirs. */
export const useAtSignOut = (leave: () => void): void => {
  const latest = useStable(leave);
  useEffect(() => leaving.add(latest), [latest]);
};
