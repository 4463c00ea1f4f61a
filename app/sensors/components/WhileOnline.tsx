import type { ReactNode } from "react";
import { Kept } from "../../components/Kept";
import { useIsOffline } from "../../graphql/client";
import { NoInternetState } from "./NoInternetState";

/** What somebody has begun is there again with the connection. */
export const WhileOnline = ({ children }: { readonly children: ReactNode }) => (
  <Kept isOpen={!useIsOffline()} closed={<NoInternetState />}>
    {children}
  </Kept>
);
