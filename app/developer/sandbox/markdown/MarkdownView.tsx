/*
 * Turns Markdown text into native views. The text is parsed into blocks, each block is drawn by
 * the case for its type, and the texts in headings, paragraphs, list items and table cells go on
 * to a common span renderer, which adds weight, slant, code colours and links. Styles that need no
 * colours are made once in layout, while those that follow the theme are built by sheet.
 */
import { useMemo } from "react";
import {
  type GestureResponderEvent,
  StyleSheet,
  Text as NativeText,
  type TextStyle,
  View,
} from "react-native";
import { ClipboardWrapper } from "../../../components/ClipboardWrapper";
import { openOrTell } from "../../../components/openOrTell";
import { Heading, Text } from "../../../components/Text";
import { type AppTheme, type TextVariant, useDynamicStyleSheet } from "../../../components/theme";
import { links } from "../../../platform/links";
import type { Span } from "./parseInlines";
import { type Block, parseMarkdown } from "./parseMarkdown";

/** Draws Markdown with headings, lists, code, tables and links. A long press on code copies it. */
export const MarkdownView = ({ content }: { readonly content: string }) => {
  // Parses again when the content changes, not whenever the parent renders.
  const blocks = useMemo(() => parseMarkdown(content), [content]);
  return (
    <View style={layout.document}>
      {blocks.map((block, index) => (
        <BlockView key={index} block={block} />
      ))}
    </View>
  );
};

/**
 * Indexed by level minus one: level 1 gets h5 and level 3 gets subtitle1. Levels 4 to 6 lie beyond
 * the end and fall back to subtitle2.
 */
const HEADINGS: readonly TextVariant[] = ["h5", "h6", "subtitle1"];

const BlockView = ({ block }: { readonly block: Block }) => {
  const styles = useDynamicStyleSheet(sheet);
  switch (block.type) {
    case "heading":
      // Level 1 of the document becomes heading level 2, and all deeper ones become level 3,
      // whatever their variant looks like.
      return (
        <Heading level={block.level === 1 ? 2 : 3} variant={HEADINGS[block.level - 1] ?? "subtitle2"}>
          <Spans spans={block.spans} />
        </Heading>
      );
    case "paragraph":
      return (
        <Text variant="body2">
          <Spans spans={block.spans} />
        </Text>
      );
    case "list":
      // Each step of depth indents by 16, so an item at depth 2 starts 32 further in. The marker
      // is a text of its own, which keeps wrapped lines from running beneath it.
      return (
        <View role="list" style={layout.list}>
          {block.items.map(({ marker, depth, spans }, index) => (
            <View key={index} role="listitem" style={[layout.item, { paddingLeft: depth * 16 }]}>
              <Text variant="body2">{marker}</Text>
              <Text variant="body2" style={layout.itemText}>
                <Spans spans={spans} />
              </Text>
            </View>
          ))}
        </View>
      );
    case "code":
      // Code is one string without spans, so the value given for copying is the very text that is
      // drawn.
      return (
        <ClipboardWrapper value={block.text} style={styles.block}>
          <Text variant="body2" style={CODE}>
            {block.text}
          </Text>
        </ClipboardWrapper>
      );
    case "table":
      // The header is put in front of the rows, so index 0 below means the header, for roles and
      // styles alike.
      return (
        <View role="table" style={styles.table}>
          {[block.header, ...block.rows].map((cells, row) => (
            <View key={row} role="row" style={[styles.row, row === 0 && styles.header]}>
              {cells.map((spans, column) => (
                <View key={column} role={row === 0 ? "columnheader" : "cell"} style={layout.cell}>
                  <Text variant={row === 0 ? "subtitle2" : "body2"}>
                    <Spans spans={spans} />
                  </Text>
                </View>
              ))}
            </View>
          ))}
        </View>
      );
    case "line":
      return <View style={styles.line} />;
  }
};

const Spans = ({ spans }: { readonly spans: readonly Span[] }) => {
  const styles = useDynamicStyleSheet(sheet);
  return spans.map(({ text, isStrong, isEmphasis, isCode, address }, index) => (
    <NativeText
      key={index}
      {...(address !== undefined && getLinkProps(address))}
      style={[
        isStrong && layout.strong,
        isEmphasis && layout.emphasis,
        isCode && styles.code,
        address !== undefined && styles.link,
      ]}
    >
      {text}
    </NativeText>
  ));
};

const getLinkProps = (address: string) => ({
  role: "link" as const,
  // Without `href`, a link can't be reached by keyboard in a browser.
  href: address,
  onPress: (event: GestureResponderEvent) => {
    // Keeps a browser from following href by itself, since the address is opened by the next line.
    event.preventDefault();
    void openOrTell(() => links.open(address));
  },
});

const CODE: TextStyle = { fontFamily: "monospace" };

const layout = StyleSheet.create({
  document: { gap: 12, padding: 16 },
  list: { gap: 4 },
  item: { flexDirection: "row", gap: 8 },
  itemText: { flex: 1 },
  cell: { flex: 1, minWidth: 0, padding: 8 },
  strong: { fontWeight: "600" },
  emphasis: { fontStyle: "italic" },
});

/**
 * In a table, header is applied after row, so its border width of 0 wins and no second line is
 * drawn along the table's upper edge.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    code: { ...CODE, backgroundColor: colors.gray100 },
    block: { padding: 12, borderRadius: 8, backgroundColor: colors.gray100 },
    link: { color: colors.primary, textDecorationLine: "underline" },
    table: { borderWidth: 1, borderColor: colors.divider },
    row: { flexDirection: "row", borderTopWidth: 1, borderColor: colors.divider },
    header: { borderTopWidth: 0, backgroundColor: colors.gray100 },
    line: { height: 1, backgroundColor: colors.divider },
  });
