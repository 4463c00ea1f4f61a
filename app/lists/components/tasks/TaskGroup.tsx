import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, Heading, Icon } from "../../../components";
import { type AppTheme, layoutMetrics, useAppTheme, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { Tag } from "./Tag";
import { type Task, TaskItem } from "./TaskItem";

interface Props {
  readonly data: readonly Task[];
  readonly title: string;
  readonly tag: string;
  /** Called when all tasks are ticked off at once. */
  readonly onClearPress: () => void;
  /** Called when the last task was ticked off. */
  readonly onCollapse: () => void;
}

/** A group of things to look at after a submission. Once all are ticked off, only the title stays. */
export const TaskGroup = ({ data, title, tag, onClearPress, onCollapse }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const [checked, setChecked] = useState<ReadonlySet<number>>(new Set());
  const isCollapsed = checked.size === data.length;

  const check = (next: ReadonlySet<number>) => {
    setChecked(next);
    if (next.size === data.length) onCollapse();
  };
  const toggle = (index: number) => {
    const next = new Set(checked);
    if (!next.delete(index)) next.add(index);
    check(next);
  };
  return (
    <View role="group" aria-label={title} style={styles.group}>
      <View style={styles.header}>
        <Tag tag={tag} />
        <Heading level={2} variant="subtitle1" style={styles.title}>
          {title}
        </Heading>
        {isCollapsed ? (
          <Icon name="check-circle" color={colors.green700} accessibilityLabel={t("Reviewed")} />
        ) : (
          <Button
            asLink
            onPress={() => {
              onClearPress();
              check(new Set(data.keys()));
            }}
          >
            {t("Clear all")}
          </Button>
        )}
      </View>
      {data.map((task, index) => (
        <TaskItem
          key={index}
          {...task}
          isChecked={checked.has(index)}
          isCollapsed={isCollapsed}
          onPress={() => toggle(index)}
        />
      ))}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    group: {
      overflow: "hidden",
      borderWidth: 1,
      borderColor: colors.divider,
      borderRadius: layoutMetrics.borderRadius.med,
      backgroundColor: colors.surface,
    },
    header: { minHeight: 56, flexDirection: "row", alignItems: "center", gap: 12, paddingHorizontal: 16 },
    title: { flex: 1 },
  });
