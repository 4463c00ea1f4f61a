import type { ReactElement } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Divider, ListItem } from "../../../components";
import { ColumnHeader } from "./ColumnHeader";

interface Group {
  readonly key: string;
  readonly title: string;
  /** How many lists it has, in words. */
  readonly count: string;
  readonly open: () => void;
}

interface Props {
  readonly title: string;
  readonly groups: readonly Group[];
  readonly loadMore: () => void;
  readonly renderFooter: () => ReactElement | undefined;
}

/** The days or the templates of a window of time. */
export const GroupList = ({ title, groups, loadMore, renderFooter }: Props) => (
  <View style={styles.fill}>
    <ColumnHeader title={title} />
    <FlatList
      data={groups}
      renderItem={({ item: { title: name, count, open } }) => (
        <ListItem title={name} description={count} onPress={open} />
      )}
      ItemSeparatorComponent={Divider}
      onEndReached={loadMore}
      ListFooterComponent={renderFooter()}
      showsVerticalScrollIndicator={false}
      bounces={false}
    />
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
