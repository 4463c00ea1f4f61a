import {
  type BarcodeScanningResult,
  type BarcodeType,
  Camera,
  CameraView,
  type PermissionResponse,
} from "expo-camera";
import { useImperativeHandle, useRef } from "react";
import { StyleSheet } from "react-native";
import { askInTurn } from "../permissions/askInTurn";
import { takeOver } from "../pictures/takeOver.native";
import {
  BarcodeFormat,
  type CameraAccess,
  type CameraPermission,
  type CameraPreviewProps,
  type ReadCode,
} from "./types";
import { takePictures } from "./writePictures";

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

const EAN13_LENGTH = 13;

/** Restores the zero at the beginning of American product codes, which the systems remove. */
const toCode = (
  { type, data, raw = data }: BarcodeScanningResult,
  formats: readonly BarcodeFormat[],
): ReadCode | undefined => {
  const name = type === "upc_a" ? "ean13" : type;
  const format = formats.find((wanted) => TYPES[wanted] === name);
  // Uses the raw text, since on Android `data` is formatted for readers.
  return format && { data: name === "ean13" ? raw.padStart(EAN13_LENGTH, "0") : raw, type: format };
};

const readPermission = ({ granted, canAskAgain }: PermissionResponse): CameraPermission => {
  if (granted) return "granted";
  return canAskAgain ? "denied" : "blocked";
};

export const cameraAccess: CameraAccess = {
  check: async () => readPermission(await Camera.getCameraPermissionsAsync()),
  request: async () =>
    readPermission(await askInTurn(Camera.requestCameraPermissionsAsync, Camera.getCameraPermissionsAsync)),
  canFilm: () => true,
};

/** Bits per second. A film is in the memory while it is sent, so a minute must not take more than some 40 MB. */
const BITRATE = 5_000_000;

/** The live picture, filling its place. Needs the permission. */
export const CameraPreview = ({
  ref,
  facing,
  formats = [],
  onCode,
  onReady,
  onError,
  forFilms = false,
}: CameraPreviewProps) => {
  const camera = useRef<CameraView>(null);
  const film = useRef<ReturnType<CameraView["recordAsync"]>>(null);
  useImperativeHandle(ref, () => ({
    async takePicture(outputs) {
      const photo = await camera.current?.takePictureAsync({ quality: 1 });
      if (!photo) throw new Error("The camera shows no picture yet");
      return takePictures(photo.uri, outputs);
    },
    async startFilm() {
      // This codec plays on the phones of every maker and in browsers.
      film.current = camera.current?.recordAsync({ codec: "avc1" }) ?? null;
    },
    async stopFilm() {
      camera.current?.stopRecording();
      const taken = await film.current;
      if (!taken) throw new Error("Nothing is being filmed");
      return takeOver(taken.uri);
    },
  }));
  return (
    <CameraView
      ref={camera}
      facing={facing}
      mode={forFilms ? "video" : "picture"}
      mute
      videoBitrate={BITRATE}
      barcodeScannerSettings={{ barcodeTypes: formats.map((format) => TYPES[format]) }}
      onBarcodeScanned={
        formats.length > 0
          ? (result) => {
              const code = toCode(result, formats);
              if (code) onCode?.(code);
            }
          : undefined
      }
      onCameraReady={onReady}
      onMountError={onError}
      style={StyleSheet.absoluteFill}
    />
  );
};
