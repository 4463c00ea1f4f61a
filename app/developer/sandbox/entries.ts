import actionMenu from "./entries/ActionMenu";
import avatar from "./entries/Avatar";
import checkbox from "./entries/Checkbox";
import clipboardWrapper from "./entries/ClipboardWrapper";
import externalLinksBar from "./entries/ExternalLinksBar";
import fab from "./entries/FAB";
import listItemButton from "./entries/ListItemButton";
import listItemButtonGroup from "./entries/ListItemButtonGroup";
import listItems from "./entries/ListItems";
import loader from "./entries/Loader";
import menu from "./entries/Menu";
import multiLocationErrorDrawer from "./entries/MultiLocationErrorDrawer";
import multiSelect from "./entries/MultiSelect";
import multiUserAvatar from "./entries/MultiUserAvatar";
import numberPad from "./entries/NumberPad";
import personFields from "./entries/PersonFields";
import promoButton from "./entries/PromoButton";
import proposalModal from "./entries/ProposalModal";
import qrCodePicture from "./entries/QrCodePicture";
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

/** One line for each, in the order of the menu. */
export const entries: readonly SandboxEntry[] = [
  actionMenu,
  avatar,
  checkbox,
  clipboardWrapper,
  externalLinksBar,
  fab,
  listItemButton,
  listItemButtonGroup,
  listItems,
  loader,
  menu,
  multiLocationErrorDrawer,
  multiSelect,
  multiUserAvatar,
  numberPad,
  personFields,
  promoButton,
  proposalModal,
  qrCodePicture,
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
