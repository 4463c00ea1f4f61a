import type { ReactNode } from "react";
import { Kept } from "../../components/Kept";
import { useIsOffline } from "../../graphql/client";
import { NoInternetState } from "./NoInternetState";

/** Hides its content while there is no connection, and keeps what somebody has begun there. */
export const WhileOnline = ({ children }: { readonly children: ReactNode }) => (
  <Kept isOpen={!useIsOffline()} closed={<NoInternetState />}>
    {children}
  </Kept>
);
