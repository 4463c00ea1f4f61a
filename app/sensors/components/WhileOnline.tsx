import { Activity, type ReactNode } from "react";
import { useIsOffline } from "../../graphql/client";
import { NoInternetState } from "./NoInternetState";

/** What somebody has begun is there again with the connection. */
export const WhileOnline = ({ children }: { readonly children: ReactNode }) => {
  const isOffline = useIsOffline();
  return (
    <>
      {isOffline && <NoInternetState />}
      <Activity mode={isOffline ? "hidden" : "visible"}>{children}</Activity>
    </>
  );
};
