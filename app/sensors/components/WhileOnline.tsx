import { Activity, type ReactNode } from "react";
import { useKeptQuestion } from "../../components/useUnsaved";
import { useIsOffline } from "../../graphql/client";
import { NoInternetState } from "./NoInternetState";

/** Hides its content while there is no connection, and keeps what somebody has begun there. */
export const WhileOnline = ({ children }: { readonly children: ReactNode }) => {
  const isOffline = useIsOffline();
  useKeptQuestion(!isOffline);
  return (
    <>
      {isOffline && <NoInternetState />}
      <Activity mode={isOffline ? "hidden" : "visible"}>{children}</Activity>
    </>
  );
};
