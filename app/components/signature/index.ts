export { readSignature, signatureScaler } from "./scaler";
export { type SignatureHandle, SignatureView, SignatureViewRefFuncs } from "./SignatureView";
