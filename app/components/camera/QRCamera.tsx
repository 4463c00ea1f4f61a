import { useDimensions } from "../theme";
import { Camera, type CameraProps } from "./Camera";
import { CameraAccess } from "./CameraAccess";
import type { CameraType } from "./constants";
import { getViewFinder } from "./viewFinders";

interface QRCameraProps extends Omit<CameraProps, "barcodeViewFinder" | "type"> {
  /** A wide window for barcodes, a square one for the others, none when it is not said. */
  readonly isBarcodeStyle?: boolean;
  readonly cameraDirection?: CameraType;
}

/** Asks for the camera and reads codes with it. */
export const QRCamera = ({ isBarcodeStyle, cameraDirection, ...rest }: QRCameraProps) => {
  const dimensions = useDimensions();
  return (
    <CameraAccess>
      <Camera
        {...rest}
        type={cameraDirection}
        barcodeViewFinder={getViewFinder(isBarcodeStyle, dimensions)}
      />
    </CameraAccess>
  );
};
