import type { ReactElement } from "react";
import { FlatList, Pressable, StyleSheet } from "react-native";
import { Icon, Text } from "../../../components";
import { type AppTheme, FOCUS_RING_INSIDE, useDynamicStyleSheet } from "../../../components/theme";

interface Group {
  readonly id: string;
  readonly title: string;
  /** How many lists the group has, in words. */
  readonly count: string;
  readonly open: () => void;
}

interface Props {
  readonly groups: readonly Group[];
  readonly loadMore: () => void;
  readonly renderFooter: () => ReactElement | undefined;
}

const ROW_HEIGHT = 80;

/** The groups into which the history is divided: days or templates. */
export const GroupList = ({ groups, loadMore, renderFooter }: Props) => (
  <FlatList
    data={groups}
    keyExtractor={({ id }) => id}
    renderItem={({ item }) => <GroupRow {...item} />}
    getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
    onEndReached={loadMore}
    ListFooterComponent={renderFooter()}
    showsVerticalScrollIndicator={false}
    bounces={false}
  />
);

const GroupRow = ({ title, count, open }: Omit<Group, "id">) => {
  const styles = useDynamicStyleSheet(sheet);
  return (
    <Pressable
      role="button"
      aria-label={`${title}, ${count}`}
      onPress={open}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Text variant="subtitle1" numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.75}>
        {title}
      </Text>
      <Text variant="body2" numberOfLines={1} style={styles.count}>
        {count}
      </Text>
      <Icon name="chevron-right" color={styles.count.color} style={styles.chevron} />
    </Pressable>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    row: {
      height: ROW_HEIGHT,
      justifyContent: "center",
      paddingLeft: 16,
      paddingRight: 48,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
      ...FOCUS_RING_INSIDE,
    },
    pressed: { opacity: 0.75 },
    count: { color: colors.textMuted },
    chevron: { position: "absolute", right: 16 },
  });
