import { CloseButton } from "./CloseButton";
import { DialogBox as Frame } from "./DialogBox";
import { DialogHeader } from "./DialogHeader";
import { Content, Footer } from "./parts";

export type { DialogSize } from "./DialogBox";

/** Usually a title, then the content, then a footer with the buttons. */
export const DialogBox = Object.assign(Frame, { Header: DialogHeader, Content, Footer, CloseButton });
