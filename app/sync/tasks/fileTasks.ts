import type { Tasks } from "../../core/store/moduleTasks";
import { fileDownloadSaga } from "./fileDownloadTask";
import { fileUploadSaga } from "./fileUploadTask";

/** Files go both ways, also while the system runs the application without a screen. */
export const fileTasks: Tasks = { fileDownloadSaga, fileUploadSaga };
