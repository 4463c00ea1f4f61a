export { connectDB } from "./connectDB";
export { uploadDatabase } from "./files/uploadDatabase";
export { initialSync, syncRoot } from "./onDemand";
export { fileDownloadSaga } from "./state/fileDownloadTask";
export { fileUploadSaga } from "./state/fileUploadTask";
