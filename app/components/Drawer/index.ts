import { ErrorState } from "../EmptyState";
import { Drawer as Frame } from "./Drawer";
import { BackButton, DrawerHeader } from "./DrawerHeader";
import { Content, ContentSection, Footer, FooterButton, SubHeader } from "./parts";

export { DrawerPosition } from "./Drawer";

/** Usually a header, then the content, then what leads on. */
export const Drawer = Object.assign(Frame, {
  Header: DrawerHeader,
  BackButton,
  SubHeader,
  Content,
  ContentSection,
  Footer,
  FooterButton,
  ErrorState,
});
