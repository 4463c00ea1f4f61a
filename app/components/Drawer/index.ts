import { BottomActionButton } from "../BottomActionButton";
import { ErrorState } from "../EmptyState";
import { Drawer as Frame } from "./Drawer";
import { DrawerHeader } from "./DrawerHeader";
import { Content, ContentSection, Footer, SubHeader } from "./parts";

export { DrawerPosition } from "./Drawer";

/** Usually a header, then the content, then what leads on. */
export const Drawer = Object.assign(Frame, {
  Header: DrawerHeader,
  SubHeader,
  Content,
  ContentSection,
  Footer,
  FooterButton: BottomActionButton,
  ErrorState,
});
