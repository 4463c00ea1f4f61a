import type { Greeting } from "../deviceTypes/DeviceType";
import { hex2Str } from "../hexText";
import { HOST_IDENT_COMMAND } from "./constants";
import { ETX, withoutNul } from "./framing";
import { parseHostIdent } from "./hostIdent";
import { findSerial } from "./serials";
import { ZebraHostQueryTypes } from "./values";
import { ZPLBuilder } from "./ZPLBuilder";

/** The question for the serial number, which old printers don't answer. All of them answer the second one. */
export const greeting: Greeting = {
  question: `${new ZPLBuilder().hostQuery(ZebraHostQueryTypes.serialNumber).build()}\n${HOST_IDENT_COMMAND}`,
  isWholeAnswer: (answer) =>
    withoutNul(hex2Str(answer)).endsWith(`${ETX}\r\n`) && Boolean(parseHostIdent([answer])?.memory),
  isFromOther(answer, { serial }) {
    const told = findSerial(hex2Str(answer));
    const wanted = findSerial(serial ?? "");
    return told !== undefined && wanted !== undefined && told !== wanted;
  },
};
