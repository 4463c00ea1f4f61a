import { useEffect, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type Toast, removeToast, selectToasts } from "../core/toaster";
import { clock } from "../platform/clock";
import { Notice } from "./Notice";
import SnackbarManager, { SnackbarType, shownSnackbar } from "./snackbar/SnackbarManager";
import { Text } from "./Text";
import { useWebView } from "./WebView/useWebView";

/** What the application says at the bottom of every screen. The frame draws it once, above the rest. */
export const Toaster = () => {
  const toasts = useSelector(selectToasts);
  return (
    <View aria-live="polite" style={styles.place}>
      <SnackbarBar />
      {toasts.map((toast) => (
        <ToasterItem key={toast.toastId} toast={toast} />
      ))}
    </View>
  );
};

const ToasterItem = ({ toast }: { readonly toast: Toast }) => {
  const { toastId, content, buttons = [], timeOut, hideDismiss, textAlign, isOnlyHeard } = toast;
  const dispatch = useDispatch();
  const openWebView = useWebView();
  useEffect(() => {
    if (timeOut === undefined) return;
    const timer = clock.setTimeout(() => dispatch(removeToast(toastId)), timeOut);
    return () => clock.clearTimeout(timer);
  }, [dispatch, timeOut, toastId]);
  if (isOnlyHeard) return <Text style={styles.heard}>{content}</Text>;
  return (
    <Notice
      text={content}
      textAlign={textAlign}
      actions={buttons.map(({ title, onPress, page }) => ({
        title,
        onPress() {
          onPress(dispatch);
          if (page) openWebView(page);
        },
      }))}
      onDismiss={hideDismiss ? undefined : () => dispatch(removeToast(toastId))}
    />
  );
};

const SnackbarBar = () => {
  const snackbar = useSyncExternalStore(shownSnackbar.subscribe, shownSnackbar.get);
  if (!snackbar) return null;
  const { id, message, description, icon, action, type, duration } = snackbar;
  return (
    <Notice
      key={id}
      icon={icon}
      text={message}
      description={description}
      actions={action && [{ title: action.text, onPress: action.onPress }]}
      onDismiss={duration === SnackbarManager.USER_DISMISS ? SnackbarManager.hide : undefined}
      light={type === SnackbarType.Light}
    />
  );
};

const styles = StyleSheet.create({
  // Screen readers leave out what isn't drawn at all.
  heard: { position: "absolute", width: 1, height: 1, overflow: "hidden", opacity: 0 },
  place: {
    position: "absolute",
    left: 20,
    right: 20,
    // Clear of the button that ends many screens.
    bottom: 96,
    zIndex: 999,
    gap: 8,
    alignItems: "center",
    pointerEvents: "box-none",
  },
});
