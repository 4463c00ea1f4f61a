import type { Tasks } from "../../core/store/moduleTasks";
import { serverChanges } from "../startup/serverChanges";
import { checkAppVersion } from "./checkAppVersion";
import { tarvoInit } from "./tarvoInit";

export const shellTasks: Tasks = { serverChanges, checkAppVersion, tarvoInit };
