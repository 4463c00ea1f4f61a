import { createContext, useContext } from "react";

/** Ends the search, and closes its field in the bar. */
export const CloseSearchContext = createContext(() => {});
export const useCloseSearch = (): (() => void) => useContext(CloseSearchContext);
