import { useDimensions } from "../theme";
import { Camera, type CameraProps } from "./Camera";
import { CameraAccess } from "./CameraAccess";
import { getViewFinder } from "./viewFinders";

interface QRCameraProps extends Omit<CameraProps, "barcodeViewFinder"> {
  /** A wide window for barcodes, a square one for the others, none when it is not said. */
  readonly isBarcodeStyle?: boolean;
}

/** Asks for the camera and reads codes with it. */
export const QRCamera = ({ isBarcodeStyle, ...rest }: QRCameraProps) => {
  const dimensions = useDimensions();
  return (
    <CameraAccess>
      <Camera {...rest} barcodeViewFinder={getViewFinder(isBarcodeStyle, dimensions)} />
    </CameraAccess>
  );
};
