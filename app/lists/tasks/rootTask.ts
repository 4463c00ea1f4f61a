import type { Tasks } from "../../core/store/moduleTasks";
import { listGeneration } from "./background/listGeneration";
import { listsSettingsSaga } from "./background/listsSettingsSaga";

/** What lists do while nobody looks at them. */
export const listsTasks: Tasks = { listGeneration, listsSettingsSaga };
