import type { StoreModule } from "../../core/store/dynamicStore";
import { cloudPrinters } from "../tasks/cloudPrinters";
import { preparePrintPipeline } from "../tasks/printPipeline";
import { labelsReducer } from "./labels";

/** Needed by every screen that prints labels. */
export const LabelsModule: StoreModule = {
  id: "labels-module",
  reducerMap: { labels: labelsReducer },
  tasks: { preparePrintPipeline, cloudPrinters },
};
