import { createContext, useContext } from "react";

/** Ends a search at once, with its field in the bar above. */
export const CloseSearchContext = createContext(() => {});
export const useCloseSearch = (): (() => void) => useContext(CloseSearchContext);
