import { crc16ccitt } from "../../peripherals/zebra/crc16";
import { SGD } from "../../peripherals/zebra/SGD";
import { MediaType, Orientation } from "../../peripherals/zebra/values";
import { ZPLBuilder } from "../../peripherals/zebra/ZPLBuilder";
import { drawDensePicture, drawLightPicture, HEIGHT } from "./testPictures";

export type TestLabelName = "control" | "large";

/** `control` is easy for every printer. The other one needs much of the connection and the print head. */
const labels = {
  control: { draw: drawLightPicture, orientation: Orientation.Normal, home: { x: 0, y: 6 } },
  large: { draw: drawDensePicture, orientation: Orientation.Inverted, home: { x: 0, y: 2 } },
} as const;

const PRINT_WIDTH = 2.1875 * 203;

/** All commands for a label in one text. */
export const getTestLabelCommand = (name: TestLabelName): string => {
  const { draw, orientation, home } = labels[name];
  const picture = draw();
  const format = new ZPLBuilder()
    .formatStart()
    .sendImage(picture, crc16ccitt(picture))
    .shiftVertically(4)
    .shiftHorizontally(-4)
    .orientation(orientation)
    .width(PRINT_WIDTH)
    .media(MediaType.AutoDetect)
    .labelOrigin(home.x, home.y)
    .fieldOrigin(0, 0)
    .insertImage()
    .fieldSeparator()
    .darkness(20)
    .quantity(1)
    .speed(14)
    .disableMediaCalibration()
    .formatEnd();
  return SGD.setVar("zpl.label_length", HEIGHT) + format.build();
};
