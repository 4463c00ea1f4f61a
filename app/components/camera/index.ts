export { BarcodeFormat } from "../../platform/camera";
export { type CameraRef, type CodeEvent } from "./Camera";
export { QRCameraModal } from "./QRCameraModal";
