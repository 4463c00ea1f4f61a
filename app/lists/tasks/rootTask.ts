import type { Tasks } from "../../core/store/moduleTasks";
import { listGeneration } from "./background/listGeneration";
import { listsSettingsSaga } from "./background/listsSettingsSaga";

/** The background tasks of the lists, which run on any screen. */
export const listsTasks: Tasks = { listGeneration, listsSettingsSaga };
