import { Fragment, useEffect, useRef } from "react";
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from "react-native";
import { shallowEqual, useSelector } from "react-redux";
import { Divider } from "../../../components";
import { selectActiveInputId, selectInputOrder } from "../state/atPrintTime";
import { Item } from "./Item";

/** Rows above the active one stay in sight. */
const ROWS_ABOVE = 2;

/** All that is asked for. */
export const AtPrintTimeInputs = () => {
  const order = useSelector(selectInputOrder, shallowEqual);
  const activeId = useSelector(selectActiveInputId);
  const list = useRef<ScrollViewInstance>(null);
  const tops = useRef(new Map<string, number>());
  useEffect(() => {
    const first = order[Math.max(0, order.indexOf(activeId ?? "") - ROWS_ABOVE)] ?? "";
    const top = tops.current.get(first);
    if (top !== undefined) list.current?.scrollTo({ y: top });
  }, [order, activeId]);
  return (
    <ScrollView ref={list} keyboardShouldPersistTaps="handled" style={styles.list}>
      {order.map((id) => (
        <Fragment key={id}>
          <View onLayout={({ nativeEvent }) => tops.current.set(id, nativeEvent.layout.y)}>
            <Item item={id} />
          </View>
          <Divider />
        </Fragment>
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({ list: { flex: 1 } });
