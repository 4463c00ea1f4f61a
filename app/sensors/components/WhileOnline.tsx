import { Activity, type ReactNode } from "react";
import { useKeptQuestion } from "../../components/useUnsaved";
import { useIsOffline } from "../../graphql/client";
import { NoInternetState } from "./NoInternetState";

/** What somebody has begun is there again with the connection. */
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
