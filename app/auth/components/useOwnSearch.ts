import { useRef } from "react";
import type { AppBarRef } from "../../components/AppBar";
import { useAtSignOut } from "./useAtSignOut";

/** The search in a bar with this `ref` also ends at a sign-out, since the next person would miss what it hides. */
export const useOwnSearch = (search: (text: string) => void) => {
  const ref = useRef<AppBarRef>(null);
  const endSearch = () => {
    ref.current?.closeSearch();
    search("");
  };
  useAtSignOut(endSearch);
  return { ref, endSearch };
};
