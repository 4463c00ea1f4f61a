export { ResolveUriImage, ResolveUriImage as default } from "./ResolveUriImage";
export { SmartImage } from "./SmartImage";
export { SmartImageModal } from "./SmartImageModal";
export { SmartImageStatusOverlay } from "./SmartImageStatusOverlay";
