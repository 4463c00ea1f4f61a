// What nearly every screen is made of. Everything here is in the first load, so what only some screens need
// (`Drawer`, `DialogBox`, `ProgressBar`, `ConfigurationTemplate` and others) is imported from its own file.
// A folder with a capital letter is one control; the others are a topic each.

export { Button, type ButtonType } from "./Button";
export { Checkbox } from "./Checkbox";
export { Divider } from "./Divider";
export { EmptyState, ErrorState, OfflineState } from "./EmptyState";
export { IconButton } from "./IconButton";
export { checkIsIconName, Icon, type IconName } from "./icon/Icon";
export { ListItem } from "./ListItem";
export { Loader } from "./Loader";
export type { PopupProps, PortalResult } from "./portal/host";
export { PromisePortal, usePromisePortal } from "./portal/PromisePortal";
export { Surface } from "./Surface";
export { Heading, Text } from "./Text";
export { focusAtOnce, TextInput, type TextInputProps } from "./TextInput";
export * from "./theme";
export { Toaster } from "./Toaster";
export { Touchable } from "./Touchable";
export { useHold } from "./useHold";
export { useTranslationListener } from "./useTranslationListener";
