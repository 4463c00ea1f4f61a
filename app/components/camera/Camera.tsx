import { type Ref, useImperativeHandle, useRef, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import {
  type BarcodeFormat,
  type CameraHandle,
  CameraPreview,
  type OutputImage,
  type ReadCode,
} from "../../platform/camera";
import { CameraMessage } from "./CameraMessage";
import { CAMERA_TYPE, type CameraType } from "./constants";
import { ViewFinder } from "./ViewFinder";
import type { ViewFinderGeometry } from "./viewFinders";

export interface CodeEvent {
  readonly nativeEvent: { readonly Barcode: ReadCode };
}

export interface CameraRef {
  /** Looks for codes again after one was read. */
  restart(): void;
  swapCamera(): void;
  /** Gives the paths of the written files, in the order of `outputImages`. */
  takePicture(): Promise<readonly string[]>;
  startFilm(): Promise<void>;
  /** Gives its path. */
  stopFilm(): Promise<string>;
}

export interface CameraProps {
  readonly ref?: Ref<CameraRef>;
  /** The camera that is on first. */
  readonly type?: CameraType;
  readonly barcodeViewFinder?: ViewFinderGeometry;
  /** What to do, in a few words above the view finder. */
  readonly hint?: string;
  readonly barcodeFormats?: readonly BarcodeFormat[];
  /** A code was read. Further ones are not looked for until `restart`. */
  readonly onCameraEvent?: (event: CodeEvent) => void;
  readonly outputImages?: readonly OutputImage[];
  readonly forFilms?: boolean;
  /** Called when the camera shows its picture. */
  readonly onReady?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

const FAILURES = {
  camera: {
    event: "CAMERA_FAILED",
    getMessage: () => ({
      header: t("The camera gives no picture"),
      caption: t("Another application may be using it."),
    }),
  },
  reader: {
    event: "CODE_READER_FAILED",
    getMessage: () => ({
      header: t("Codes cannot be read"),
      caption: t("The camera works, but the part that reads codes has stopped."),
    }),
  },
} as const;

/** The camera of the device, for codes and for pictures. Needs the permission. */
export const Camera = ({
  ref,
  type = CAMERA_TYPE.BACK,
  barcodeViewFinder,
  hint,
  barcodeFormats,
  onCameraEvent,
  outputImages = [],
  forFilms,
  onReady,
  style,
}: CameraProps) => {
  const preview = useRef<CameraHandle>(null);
  const [facing, setFacing] = useState<CameraType>(type);
  const [isLooking, setIsLooking] = useState(true);
  // Some platforms tell of a code several times before they are told to stop.
  const hasRead = useRef(false);
  const [failure, setFailure] = useState<keyof typeof FAILURES | null>(null);
  const fail = (what: keyof typeof FAILURES) => (error: unknown) => {
    logGeneral.error(FAILURES[what].event, error);
    setFailure(what);
  };

  useImperativeHandle(ref, () => ({
    restart: () => {
      hasRead.current = false;
      setIsLooking(true);
    },
    swapCamera: () => setFacing((current) => (current === "back" ? "front" : "back")),
    takePicture: async () => (await preview.current?.takePicture(outputImages)) ?? [],
    startFilm: async () => preview.current?.startFilm(),
    stopFilm: async () => (await preview.current?.stopFilm()) ?? "",
  }));

  return (
    <View style={[styles.frame, style]}>
      {failure ? (
        <CameraMessage {...FAILURES[failure].getMessage()} onRetry={() => setFailure(null)} />
      ) : (
        <CameraPreview
          ref={preview}
          facing={facing}
          forFilms={forFilms}
          formats={isLooking ? barcodeFormats : undefined}
          onCode={(code) => {
            if (hasRead.current) return;
            hasRead.current = true;
            setIsLooking(false);
            onCameraEvent?.({ nativeEvent: { Barcode: code } });
          }}
          onReady={onReady}
          onError={fail("camera")}
          onReaderError={fail("reader")}
        />
      )}
      {barcodeViewFinder && !failure && <ViewFinder geometry={barcodeViewFinder} hint={hint} />}
    </View>
  );
};

const styles = StyleSheet.create({ frame: { flex: 1, overflow: "hidden" } });
