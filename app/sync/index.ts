export { connectDB } from "./connectDB";
export { uploadDatabase } from "./files/uploadDatabase";
export { initialSync, syncRoot } from "./onDemand";
export { fileDownloadSaga } from "./tasks/fileDownloadTask";
export { fileUploadSaga } from "./tasks/fileUploadTask";
