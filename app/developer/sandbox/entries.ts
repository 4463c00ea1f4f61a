import actionMenu from "./entries/ActionMenu";
import animatedProgressBar from "./entries/AnimatedProgressBar";
import appBar from "./entries/AppBar";
import avatar from "./entries/Avatar";
import badge from "./entries/Badge";
import bottomActionButton from "./entries/BottomActionButton";
import bottomBanner from "./entries/BottomBanner";
import bottomSheet from "./entries/BottomSheet";
import button from "./entries/Button";
import camera from "./entries/Camera";
import checkbox from "./entries/Checkbox";
import chip from "./entries/Chip";
import clipboardWrapper from "./entries/ClipboardWrapper";
import collapsibleAppBar from "./entries/CollapsibleAppBar";
import dataGrid from "./entries/DataGrid";
import dateRangePicker from "./entries/DateRangePicker";
import dateTimePicker from "./entries/DateTimePicker";
import dialogBox from "./entries/DialogBox";
import divider from "./entries/Divider";
import drawer from "./entries/Drawer";
import emptyState from "./entries/EmptyState";
import errorBoundary from "./entries/ErrorBoundary";
import externalLinksBar from "./entries/ExternalLinksBar";
import fab from "./entries/FAB";
import file from "./entries/File";
import fileActionSheet from "./entries/FileActionSheet";
import findDevices from "./entries/FindDevices";
import folder from "./entries/Folder";
import frames from "./entries/Frames";
import gradientEdgeView from "./entries/GradientEdgeView";
import labelCard from "./entries/LabelCard";
import linkButton from "./entries/LinkButton";
import listHeader from "./entries/ListHeader";
import listItemButton from "./entries/ListItemButton";
import listItemButtonGroup from "./entries/ListItemButtonGroup";
import listItems from "./entries/ListItems";
import loader from "./entries/Loader";
import menu from "./entries/Menu";
import multiLocationErrorDrawer from "./entries/MultiLocationErrorDrawer";
import multiSelect from "./entries/MultiSelect";
import multiUserAvatar from "./entries/MultiUserAvatar";
import numberPad from "./entries/NumberPad";
import overlay from "./entries/Overlay";
import personFields from "./entries/PersonFields";
import progressBar from "./entries/ProgressBar";
import promoButton from "./entries/PromoButton";
import proposalModal from "./entries/ProposalModal";
import qrCodePicture from "./entries/QrCodePicture";
import queryState from "./entries/QueryState";
import reorderableList from "./entries/ReorderableList";
import responsiveGrid from "./entries/ResponsiveGrid";
import reviewModal from "./entries/ReviewModal";
import schedulingCards from "./entries/SchedulingCards";
import schedulingDashboard from "./entries/SchedulingDashboard";
import schedulingRequests from "./entries/SchedulingRequests";
import segmentedButtonGroup from "./entries/SegmentedButtonGroup";
import selectDate from "./entries/SelectDate";
import selectDrawer from "./entries/SelectDrawer";
import settingsRows from "./entries/SettingsRows";
import singleSelectRadioButtons from "./entries/SingleSelectRadioButtons";
import smartImage from "./entries/SmartImage";
import snackbar from "./entries/Snackbar";
import specialSelectGroup from "./entries/SpecialSelectGroup";
import stopWatchItem from "./entries/StopWatchItem";
import styleGuide from "./entries/StyleGuide";
import switchEntry from "./entries/Switch";
import taskGroup from "./entries/TaskGroup";
import taskItem from "./entries/TaskItem";
import timerWidget from "./entries/TimerWidget";
import toaster from "./entries/Toaster";
import valuePicker from "./entries/ValuePicker";
import webView from "./entries/WebView";
import type { SandboxEntry } from "./types";

/** One line for each entry, in the order of the menu. */
export const entries: readonly SandboxEntry[] = [
  actionMenu,
  animatedProgressBar,
  appBar,
  avatar,
  badge,
  bottomActionButton,
  bottomBanner,
  bottomSheet,
  button,
  camera,
  checkbox,
  chip,
  clipboardWrapper,
  collapsibleAppBar,
  dataGrid,
  dateRangePicker,
  dateTimePicker,
  dialogBox,
  divider,
  drawer,
  emptyState,
  errorBoundary,
  externalLinksBar,
  fab,
  file,
  fileActionSheet,
  findDevices,
  folder,
  frames,
  gradientEdgeView,
  labelCard,
  linkButton,
  listHeader,
  listItemButton,
  listItemButtonGroup,
  listItems,
  loader,
  menu,
  multiLocationErrorDrawer,
  multiSelect,
  multiUserAvatar,
  numberPad,
  overlay,
  personFields,
  progressBar,
  promoButton,
  proposalModal,
  qrCodePicture,
  queryState,
  reorderableList,
  responsiveGrid,
  reviewModal,
  schedulingCards,
  schedulingDashboard,
  schedulingRequests,
  segmentedButtonGroup,
  selectDate,
  selectDrawer,
  settingsRows,
  singleSelectRadioButtons,
  smartImage,
  snackbar,
  specialSelectGroup,
  stopWatchItem,
  styleGuide,
  switchEntry,
  taskGroup,
  taskItem,
  timerWidget,
  toaster,
  valuePicker,
  webView,
];
