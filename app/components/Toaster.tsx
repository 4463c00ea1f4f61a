import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import { type Toast, removeToast, selectToasts } from "../core/toaster";
import { t } from "../core/translator";
import { clock } from "../platform/clock";
import { IconButton } from "./IconButton";
import { Text } from "./Text";
import { layoutMetrics, lightTheme } from "./theme";
import { Touchable } from "./Touchable";

/** The notices at the bottom of every screen. The frame draws it once, above the rest. */
export const Toaster = () => {
  const toasts = useSelector(selectToasts);
  return (
    <View aria-live="polite" style={styles.place}>
      {toasts.map((toast) => (
        <ToasterItem key={toast.toastId} toast={toast} />
      ))}
    </View>
  );
};

const ToasterItem = ({ toast }: { readonly toast: Toast }) => {
  const { toastId, content, buttons = [], timeOut, hideDismiss, textAlign } = toast;
  const dispatch = useDispatch();
  useEffect(() => {
    if (timeOut === undefined) return;
    const timer = clock.setTimeout(() => dispatch(removeToast(toastId)), timeOut);
    return () => clock.clearTimeout(timer);
  }, [dispatch, timeOut, toastId]);
  return (
    <View style={styles.toast}>
      <Text style={[styles.content, { textAlign }]}>{content}</Text>
      {buttons.map(({ title, onPress }) => (
        <Touchable key={title} onPress={() => onPress(dispatch)} style={styles.action}>
          <Text variant="button" style={styles.actionLabel}>
            {title}
          </Text>
        </Touchable>
      ))}
      {!hideDismiss && (
        <IconButton
          iconName="close"
          size={layoutMetrics.icon.sm}
          color={colors.white1}
          accessibilityLabel={t("Dismiss")}
          onPress={() => dispatch(removeToast(toastId))}
        />
      )}
    </View>
  );
};

// Dark on every screen, so that a notice is never taken for a part of one.
const { colors } = lightTheme;

const styles = StyleSheet.create({
  place: {
    position: "absolute",
    left: 16,
    right: 16,
    bottom: 16,
    gap: 8,
    alignItems: "center",
    pointerEvents: "box-none",
  },
  toast: {
    width: "100%",
    maxWidth: 560,
    minHeight: 56,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    paddingLeft: 16,
    paddingRight: 4,
    paddingVertical: 4,
    borderRadius: layoutMetrics.borderRadius.sm,
    backgroundColor: colors.gray900,
    boxShadow: "0 6px 20px #00000040",
  },
  content: { flex: 1, minWidth: 160, paddingVertical: 8, paddingRight: 12, color: colors.white1 },
  action: { minHeight: layoutMetrics.touchTarget, justifyContent: "center", paddingHorizontal: 12 },
  actionLabel: { color: colors.blue200 },
});
