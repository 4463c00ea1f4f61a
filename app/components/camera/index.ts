export { BarcodeFormat } from "../../platform/camera";
export { Camera, type CameraRef, type CodeEvent } from "./Camera";
export { CAMERA_TYPE, PERMISSION_RESULTS } from "./constants";
export { QRCamera, QRCamera as default } from "./QRCamera";
export { QRCameraModal } from "./QRCameraModal";
