import { useEffect, useSyncExternalStore } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type Toast, removeToast, selectToasts } from "../core/toaster";
import { clock } from "../platform/clock";
import { messageTimer } from "./messageTimer";
import { Notice } from "./Notice";
import SnackbarManager, { type ShownSnackbar, SnackbarType, shownSnackbar } from "./snackbar/SnackbarManager";
import { useWebView } from "./WebView/useWebView";

/**
 * Draws the application's messages at the bottom of every screen. Those that pass by themselves lie over the screen.
 * Those that somebody has to close have room of their own, so that they cover nothing. The frame draws it once, below
 * everything else.
 */
export const Toaster = () => {
  const toasts = useSelector(selectToasts);
  const snackbar = useSyncExternalStore(shownSnackbar.subscribe, shownSnackbar.get);
  const isSnackbarLasting = snackbar !== null && isLasting(snackbar);
  const bar = snackbar && <SnackbarBar snackbar={snackbar} />;
  return (
    <View>
      <View aria-live="polite" style={styles.passing}>
        {!isSnackbarLasting && bar}
        {toasts.filter(({ timeOut }) => timeOut !== undefined).map(renderToast)}
      </View>
      <ScrollView aria-live="polite" style={styles.lasting} contentContainerStyle={styles.strips}>
        {isSnackbarLasting && bar}
        {toasts.filter(({ timeOut }) => timeOut === undefined).map(renderToast)}
      </ScrollView>
    </View>
  );
};

const isLasting = ({ duration }: ShownSnackbar): boolean => duration === SnackbarManager.USER_DISMISS;

const renderToast = (toast: Toast) => <ToasterItem key={toast.toastId} toast={toast} />;

const ToasterItem = ({ toast }: { readonly toast: Toast }) => {
  const { toastId, content, buttons = [], timeOut, hideDismiss, textAlign } = toast;
  const dispatch = useDispatch();
  const openWebView = useWebView();
  useEffect(() => {
    if (toast.timeOut === undefined) return;
    const timer = messageTimer.start(() => dispatch(removeToast(toast.toastId)), toast.timeOut);
    return () => clock.clearTimeout(timer);
    // A toast that takes the place of another has its own time.
  }, [dispatch, toast]);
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
      isStrip={timeOut === undefined}
    />
  );
};

const SnackbarBar = ({ snackbar }: { readonly snackbar: ShownSnackbar }) => {
  const { id, message, description, icon, action, type } = snackbar;
  return (
    <Notice
      key={id}
      icon={icon}
      text={message}
      description={description}
      actions={action && [{ title: action.text, onPress: action.onPress }]}
      onDismiss={isLasting(snackbar) ? shownSnackbar.close : undefined}
      light={type === SnackbarType.Light}
      isStrip={isLasting(snackbar)}
    />
  );
};

const styles = StyleSheet.create({
  passing: {
    position: "absolute",
    left: 20,
    right: 20,
    bottom: "100%",
    // Keeps messages clear of the button at the bottom of many screens.
    marginBottom: 96,
    zIndex: 999,
    gap: 8,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  // Many messages scroll, so that the screen keeps most of its room.
  lasting: { flexGrow: 0, maxHeight: 160 },
  strips: { gap: 1 },
});
