import { createContext, useContext } from "react";
import { createGridStore } from "./gridStore";

export const GridContext = createContext(createGridStore());

export const useGridStore = () => useContext(GridContext);
