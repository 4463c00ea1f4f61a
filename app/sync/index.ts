export { connectDB } from "./connectDB";
export { uploadDatabase } from "./files/uploadDatabase";
export { initialSync } from "./initialSync";
export { fileDownloadSaga } from "./state/fileDownloadTask";
export { fileUploadSaga } from "./state/fileUploadTask";
export { syncRoot } from "./state/rootTask";
