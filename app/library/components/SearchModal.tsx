import { useEffect, useMemo, useRef, useState } from "react";
import { SectionList, StyleSheet, TextInput, type TextInputInstance, View } from "react-native";
import {
  type AppTheme,
  Divider,
  IconButton,
  type PopupProps,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { t } from "../../core/translator";
import { DownloadStatus } from "../../files/downloadStatus";
import { QueryState } from "../../graphql/client";
import type { InfoInteractions } from "../infoInteractions";
import { searchRecursive, type TreeNode } from "../tree";
import { useFilesGraph } from "../useFilesGraph";
import { File } from "./File";
import { Folder } from "./Folder";

interface Props
  extends PopupProps, Pick<InfoInteractions, "openFolder" | "openFileActions" | "openFileViewer"> {}

export const SearchModal = ({ openFolder, openFileActions, openFileViewer, open, cancel }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const field = useRef<TextInputInstance>(null);
  useEffect(() => field.current?.focus(), []);
  const [text, setText] = useState("");
  const { graph, query } = useFilesGraph();
  useEndWhenClosed({ open, cancel });
  const sections = useMemo(() => {
    const { folders, files } = graph ? searchRecursive(graph, text) : { folders: [], files: [] };
    return [{ data: folders as readonly TreeNode[] }, { data: files }];
  }, [graph, text]);
  return (
    <DialogFrame accessibilityLabel={t("Search")} onDismiss={cancel} style={styles.screen}>
      <View style={styles.header}>
        <IconButton iconName="arrow-left" accessibilityLabel={t("Back button")} onPress={cancel} />
        <TextInput
          ref={field}
          role="searchbox"
          aria-label={t("Search")}
          placeholder={t("Search...")}
          placeholderTextColor={colors.placeholder}
          autoCapitalize="none"
          autoCorrect={false}
          value={text}
          onChangeText={setText}
          style={styles.input}
        />
        {text !== "" && (
          <IconButton
            iconName="close-circle-outline"
            accessibilityLabel={t("Clear input")}
            onPress={() => {
              setText("");
              field.current?.focus();
            }}
          />
        )}
      </View>
      <QueryState query={query} data={graph}>
        {() => (
          <SectionList
            sections={sections}
            keyboardShouldPersistTaps="handled"
            // The index makes the key unique: a file may be in several folders.
            keyExtractor={({ id }, index) => `${id} ${index}`}
            ItemSeparatorComponent={Divider}
            renderItem={({ item }) =>
              item.children ? (
                <Folder
                  title={item.name ?? ""}
                  isEmpty={item.children.length === 0}
                  onPress={() => {
                    openFolder(item);
                    cancel();
                  }}
                />
              ) : (
                <File
                  fileInfo={item}
                  downloadStatus={DownloadStatus.DOWNLOADED}
                  handleFilePress={() => openFileViewer([item], 0)}
                  handleLongPress={() => openFileActions(item)}
                />
              )
            }
          />
        )}
      </QueryState>
    </DialogFrame>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { backgroundColor: colors.surface },
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      padding: 8,
      paddingTop: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    input: { ...typography.h6, flex: 1, minWidth: 0, minHeight: 48, color: colors.text, outlineWidth: 0 },
  });
