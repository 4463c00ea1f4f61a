import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import {
  type AppTheme,
  Button,
  Heading,
  IconButton,
  layoutMetrics,
  type PopupProps,
  useDynamicStyleSheet,
} from "../components";
import { DialogFrame } from "../components/portal/Layer";
import { useEndWhenClosed } from "../components/portal/useEndWhenClosed";
import { t } from "../core/translator";
import { selectAuthedPersonId } from "../state/auth/personAuth";
import { SmartImage } from "./SmartImage";

interface Props extends PopupProps<unknown> {
  readonly fileId?: string | null;
  readonly uri?: string | null;
  readonly title: string;
  /** Called by the button that removes the image. Without it there is none. */
  readonly onRemove?: () => void;
  /** Draws a menu, if somebody is signed in. */
  readonly renderActionMenu?: (operations: { readonly complete: (data: unknown) => void }) => ReactNode;
}

/** Shows an image over the whole screen. */
export const SmartImageModal = ({
  fileId,
  uri,
  title,
  onRemove,
  renderActionMenu,
  open,
  cancel,
  complete,
}: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const isAuthed = useSelector(selectAuthedPersonId) !== undefined;
  useEndWhenClosed({ open, cancel });
  return (
    <DialogFrame accessibilityLabel={title} onDismiss={cancel}>
      <View style={styles.header}>
        <IconButton iconName="close" size={28} accessibilityLabel={t("Close")} onPress={cancel} />
        <Heading variant="h6" numberOfLines={1} style={styles.title}>
          {title}
        </Heading>
        {onRemove && (
          <Button
            asLink
            onPress={() => {
              onRemove();
              cancel();
            }}
          >
            {t("Remove")}
          </Button>
        )}
        {isAuthed && renderActionMenu?.({ complete })}
      </View>
      <View style={styles.area}>
        <SmartImage
          fileId={fileId}
          uri={uri}
          resizeMode="contain"
          accessibilityLabel={title}
          style={styles.image}
        />
      </View>
    </DialogFrame>
  );
};

const { padding } = layoutMetrics;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingVertical: padding.mini,
      paddingHorizontal: padding.sm,
      borderBottomWidth: 1,
      borderBottomColor: colors.gray200,
      backgroundColor: colors.background,
    },
    title: { flex: 1 },
    area: { flex: 1, alignItems: "center", justifyContent: "center", backgroundColor: colors.gray50 },
    image: { width: "90%", height: "90%" },
  });
