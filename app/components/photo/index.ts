export { AddMediaSheet } from "./AddMediaSheet";
export { AnnotateColorPicker } from "./AnnotateColorPicker";
export { CapturePhoto } from "./CapturePhoto";
export { PhotoCaptureModal } from "./PhotoCaptureModal";
export { PreviewPhoto } from "./PreviewPhoto";
