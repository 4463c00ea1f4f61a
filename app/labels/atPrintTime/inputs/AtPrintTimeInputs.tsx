/*
 * Draws the inputs in their order and scrolls so that the active one is in sight. Each row reports
 * its place when it is laid out, and the effect uses those places when the order, the active input
 * or the list's height changes.
 */
import { Fragment, useEffect, useRef, useState } from "react";
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from "react-native";
import { shallowEqual, useSelector } from "react-redux";
import { Divider } from "../../../components";
import { selectActiveInputId, selectInputOrder } from "../state/atPrintTime";
import { Item } from "./Item";

/** Rows above the active one that stay in sight if there is room. */
const ROWS_ABOVE = 2;

/** The list of all inputs. */
export const AtPrintTimeInputs = () => {
  // `shallowEqual` keeps the same array while the ids are the same, so the effect doesn't scroll
  // for nothing.
  const order = useSelector(selectInputOrder, shallowEqual);
  const activeId = useSelector(selectActiveInputId);
  const list = useRef<ScrollViewInstance>(null);
  const [listHeight, setListHeight] = useState(0);
  // Kept in a ref, since a row's layout alone needn't redraw the list.
  const rows = useRef(new Map<string, { readonly y: number; readonly height: number }>());
  useEffect(() => {
    // With no active input the index is -1, and `Math.max` keeps it at the first row.
    const first = order[Math.max(0, order.indexOf(activeId ?? "") - ROWS_ABOVE)] ?? "";
    const top = rows.current.get(first);
    const active = rows.current.get(activeId ?? "");
    // The larger value wins, so the active row's lower edge comes before the rows above. With rows
    // of 60, the active one at 300 and a height of 200, it scrolls to 180. With a height of 100 it
    // scrolls to 260.
    if (top && active) list.current?.scrollTo({ y: Math.max(top.y, active.y + active.height - listHeight) });
  }, [order, activeId, listHeight]);
  return (
    <ScrollView
      ref={list}
      keyboardShouldPersistTaps="handled"
      onLayout={({ nativeEvent }) => setListHeight(nativeEvent.layout.height)}
      style={styles.list}
    >
      {order.map((id) => (
        <Fragment key={id}>
          <View onLayout={({ nativeEvent }) => rows.current.set(id, nativeEvent.layout)}>
            <Item item={id} />
          </View>
          <Divider />
        </Fragment>
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({ list: { flex: 1 } });
