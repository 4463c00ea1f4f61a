import { useState } from "react";
import { StyleSheet } from "react-native";
import { Icon, Text, Touchable } from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { type AppTheme, layoutMetrics, useDynamicStyleSheet } from "../../../components/theme";
import { getOrdinalNumber } from "../../../core/text/ordinals";
import { t } from "../../../core/translator";
import { ICON_SIZE } from "../headerSheet";

interface Props {
  /** The attempt that is shown. */
  readonly listInstanceId: string;
  /** Oldest first. */
  readonly versions?: readonly { readonly id: string }[] | null;
  readonly onChange: (id: string) => void;
}

/** Leads to the other attempts of a list that was started over. */
export const Attempts = ({ listInstanceId, versions, onChange }: Props) => {
  const styles = useDynamicStyleSheet(sheet);
  const [isOpen, setIsOpen] = useState(false);
  if (!versions || versions.length <= 1) return null;
  const attempts = versions
    .map(({ id }, index) => ({ id, text: t("%{ordinal} attempt", { ordinal: getOrdinalNumber(index + 1) }) }))
    .toReversed();
  const shown = attempts.find(({ id }) => id === listInstanceId)?.text ?? t("Attempts");
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={() => setIsOpen(false)}
      accessibilityLabel={t("Attempts")}
      anchor={
        <Touchable
          aria-label={shown}
          aria-haspopup="menu"
          aria-expanded={isOpen}
          onPress={() => setIsOpen(true)}
          style={styles.face}
        >
          <Text variant="subtitle2" style={styles.text}>
            {shown}
          </Text>
          <Icon name="chevron-down" size={ICON_SIZE} color={styles.text.color} />
        </Touchable>
      }
    >
      {attempts.map(({ id, text }, index) => (
        <ContextMenu.Item
          key={id}
          title={index === 0 ? t("%{attempt}—Current", { attempt: text }) : text}
          selected={id === listInstanceId}
          onPress={() => {
            setIsOpen(false);
            onChange(id);
          }}
        />
      ))}
    </ContextMenu>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    face: {
      minHeight: layoutMetrics.touchTarget,
      flexDirection: "row",
      alignItems: "center",
      gap: 4,
      paddingHorizontal: 12,
      borderRadius: layoutMetrics.borderRadius.sm,
      borderWidth: 1,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    text: { color: colors.text },
  });
