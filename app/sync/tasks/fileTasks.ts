import type { Tasks } from "../../core/store/moduleTasks";
import { fileDownloadSaga } from "./fileDownloadTask";
import { fileUploadSaga } from "./fileUploadTask";

/** File transfers, which also run while the system runs the application without a screen. */
export const fileTasks: Tasks = { fileDownloadSaga, fileUploadSaga };
