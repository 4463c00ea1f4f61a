import animatedProgressBar from "./entries/AnimatedProgressBar";
import appBar from "./entries/AppBar";
import badge from "./entries/Badge";
import bottomActionButton from "./entries/BottomActionButton";
import bottomBanner from "./entries/BottomBanner";
import bottomSheet from "./entries/BottomSheet";
import button from "./entries/Button";
import camera from "./entries/Camera";
import chip from "./entries/Chip";
import collapsibleAppBar from "./entries/CollapsibleAppBar";
import dataGrid from "./entries/DataGrid";
import dateRangePicker from "./entries/DateRangePicker";
import dateTimePicker from "./entries/DateTimePicker";
import dialogBox from "./entries/DialogBox";
import divider from "./entries/Divider";
import drawer from "./entries/Drawer";
import emptyState from "./entries/EmptyState";
import errorBoundary from "./entries/ErrorBoundary";
import file from "./entries/File";
import fileActionSheet from "./entries/FileActionSheet";
import findDevices from "./entries/FindDevices";
import folder from "./entries/Folder";
import frames from "./entries/Frames";
import gradientEdgeView from "./entries/GradientEdgeView";
import labelCard from "./entries/LabelCard";
import linkButton from "./entries/LinkButton";
import listHeader from "./entries/ListHeader";
import overlay from "./entries/Overlay";
import progressBar from "./entries/ProgressBar";
import queryState from "./entries/QueryState";
import type { SandboxEntry } from "./types";

/** One line for each, in the order of the menu. */
export const entries: readonly SandboxEntry[] = [
  animatedProgressBar,
  appBar,
  badge,
  bottomActionButton,
  bottomBanner,
  bottomSheet,
  button,
  camera,
  chip,
  collapsibleAppBar,
  dataGrid,
  dateRangePicker,
  dateTimePicker,
  dialogBox,
  divider,
  drawer,
  emptyState,
  errorBoundary,
  file,
  fileActionSheet,
  findDevices,
  folder,
  frames,
  gradientEdgeView,
  labelCard,
  linkButton,
  listHeader,
  overlay,
  progressBar,
  queryState,
];
