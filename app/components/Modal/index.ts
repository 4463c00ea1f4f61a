import { PanelHeader } from "../DialogBox/PanelHeader";
import { Content, Footer } from "../DialogBox/parts";
import { Modal as Frame } from "./Modal";
import { TextContent } from "./TextContent";

/** A header, then the content, then a footer with the buttons. */
export const Modal = Object.assign(Frame, { Header: PanelHeader, Content, TextContent, Footer });
