export { AddMediaSheet } from "./AddMediaSheet";
export { PhotoCaptureModal } from "./PhotoCaptureModal";
export { PreviewPhoto } from "./PreviewPhoto";
