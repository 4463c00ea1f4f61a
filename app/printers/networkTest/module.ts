/*
 * Bundles the test's reducer and saga, so that both join and leave the store together.
 */
import type { StoreModule } from "../../core/store/dynamicStore";
import { networkTest } from "./client";
import { networkTestReducer } from "./state";

export const NetworkTestModule: StoreModule = {
  id: "network-test-module",
  reducerMap: { networkTest: networkTestReducer },
  tasks: { networkTest },
};
