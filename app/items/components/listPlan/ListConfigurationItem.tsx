import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, Icon, IconButton, type IconName, ListItem, useAppTheme } from "../../../components";
import { reveal } from "../../../components/focus";
import { t } from "../../../core/translator";

interface Props {
  readonly title: string;
  readonly description?: string | null;
  readonly icon: IconName;
  readonly onPress?: () => void;
  /** Clears the row. Absent when there is nothing to clear. */
  readonly onClear?: () => void;
  /** For a row with a checkbox. */
  readonly isChecked?: boolean;
  /** For a row that opens: whether its content is shown below it. */
  readonly isOpen?: boolean;
  /** The content below the row. */
  readonly children?: ReactNode;
  readonly disabled?: boolean;
}

/** A row of a form: the name of a setting and its value. */
export const ListConfigurationItem = ({
  title,
  description,
  icon,
  onPress,
  onClear,
  isChecked,
  isOpen,
  children,
  disabled = false,
}: Props) => {
  const { colors } = useAppTheme();
  const color = disabled ? colors.textMuted : colors.text;
  return (
    <>
      <View style={styles.row}>
        <View style={styles.fill}>
          <ListItem
            title={title}
            description={description}
            descriptionNumberOfLines={0}
            left={<Icon name={icon} color={color} />}
            right={
              isOpen === undefined ? undefined : (
                <Icon name={isOpen ? "chevron-up" : "chevron-down"} color={colors.textMuted} />
              )
            }
            aria-checked={isChecked}
            aria-expanded={isOpen}
            onPress={disabled ? undefined : onPress}
          />
        </View>
        {onClear && !disabled && (
          <IconButton
            iconName="close-circle"
            color={colors.primary}
            accessibilityLabel={t("Clear %{title}", { title })}
            onPress={onClear}
          />
        )}
      </View>
      {isOpen && <View ref={reveal}>{children}</View>}
      <Divider />
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center" },
  fill: { flex: 1, minWidth: 0 },
});
