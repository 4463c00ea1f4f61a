import { type BarcodeType, Camera, CameraView, type PermissionResponse } from "expo-camera";
import { ImageManipulator, SaveFormat } from "expo-image-manipulator";
import { File } from "expo-file-system";
import { useImperativeHandle, useRef } from "react";
import { StyleSheet } from "react-native";
import { files } from "../files";
import {
  BarcodeFormat,
  CAPTURED_PATH,
  type CameraAccess,
  type CameraPermission,
  type CameraPreviewProps,
} from "./types";

export * from "./types";

const TYPES = {
  [BarcodeFormat.UPCE]: "upc_e",
  [BarcodeFormat.EAN8]: "ean8",
  [BarcodeFormat.EAN13]: "ean13",
  [BarcodeFormat.Code39]: "code39",
  [BarcodeFormat.Code93]: "code93",
  [BarcodeFormat.Code128]: "code128",
  [BarcodeFormat.ITF14]: "itf14",
  [BarcodeFormat.QRCode]: "qr",
  [BarcodeFormat.DataMatrix]: "datamatrix",
  [BarcodeFormat.Aztec]: "aztec",
  [BarcodeFormat.PDF417]: "pdf417",
} as const satisfies Record<BarcodeFormat, BarcodeType>;

const readPermission = ({ granted, canAskAgain }: PermissionResponse): CameraPermission => {
  if (granted) return "granted";
  return canAskAgain ? "denied" : "blocked";
};

export const cameraAccess: CameraAccess = {
  check: async () => readPermission(await Camera.getCameraPermissionsAsync()),
  request: async () => readPermission(await Camera.requestCameraPermissionsAsync()),
};

/** The live picture, filling its place. Needs the permission. */
export const CameraPreview = ({
  ref,
  facing,
  formats = [],
  onCode,
  onReady,
  onError,
}: CameraPreviewProps) => {
  const camera = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    async takePicture(outputs) {
      const photo = await camera.current?.takePictureAsync({ quality: 1 });
      if (!photo) throw new Error("The camera shows no picture yet");
      const paths: string[] = [];
      // One by one: a full picture takes much of a tablet's memory.
      for (const { width, height, filename } of outputs) {
        const scale = Math.min(1, width / photo.width, height / photo.height);
        const image = await ImageManipulator.manipulate(photo.uri)
          .resize({ width: Math.round(photo.width * scale) })
          .renderAsync();
        const { uri } = await image.saveAsync({ format: SaveFormat.JPEG, compress: 0.88 });
        const path = `${CAPTURED_PATH}/${filename}.jpg`;
        await files.write(path, await new File(uri).bytes());
        new File(uri).delete();
        paths.push(path);
      }
      new File(photo.uri).delete();
      return paths;
    },
  }));
  return (
    <CameraView
      ref={camera}
      facing={facing}
      barcodeScannerSettings={{ barcodeTypes: formats.map((format) => TYPES[format]) }}
      onBarcodeScanned={
        formats.length > 0
          ? ({ data, type }) => {
              const format = formats.find((wanted) => TYPES[wanted] === type);
              if (format) onCode?.({ data, type: format });
            }
          : undefined
      }
      onCameraReady={onReady}
      onMountError={onError}
      style={StyleSheet.absoluteFill}
    />
  );
};
