/*
 * Draws a small coloured square with an icon for the type of a file or the state of its download.
 * `getLook` turns the theme and the props into one set of values, and the component lays them out
 * and turns the icon while a download runs.
 */
import { StyleSheet, View } from "react-native";
import { type AppTheme, getIconForeground, Icon, type IconName, useAppTheme } from "../../components";
import { motion } from "../../components/theme/motion";
import { DownloadStatus } from "../../files/downloadStatus";
import { type FileInfo, getFileKind } from "../../files/fileInfo";

interface Props {
  readonly file: Pick<FileInfo, "fileExtension">;
  /**
   * Without a status, the icon goes by the type of the file alone.
   */
  readonly downloadStatus?: DownloadStatus;
}

interface Look {
  readonly name: IconName;
  readonly color: string;
  readonly boxColor: string;
  readonly size: number;
}

const TABLES: readonly string[] = ["xls", "xlsx"];

/**
 * The order of the tests matters: the two download states come first and hide the type, and the
 * last line catches whatever no test has matched.
 */
const getLook = ({ colors }: AppTheme, { file, downloadStatus }: Props): Look => {
  if (downloadStatus === DownloadStatus.DOWLOADING)
    return { name: "loading", color: colors.primary, boxColor: colors.gray100, size: 20 };
  if (downloadStatus === DownloadStatus.NOT_DOWNLOADED)
    return { name: "image-broken-variant", color: colors.gray600, boxColor: colors.gray100, size: 18 };
  const kind = getFileKind(file);
  // The icon colour is worked out from the box colour, so a new type needs just an icon name and a
  // background.
  const inBox = (name: IconName, boxColor: string): Look => ({
    name,
    color: getIconForeground(boxColor),
    boxColor,
    size: 18,
  });
  if (kind === "image") return inBox("image", colors.green500);
  if (kind === "video") return inBox("play-box", colors.pink500);
  if (TABLES.includes(file.fileExtension ?? "")) return inBox("file-table-box", colors.purple500);
  return inBox("text-box", colors.teal500);
};

/** Shows the type of a file, or that it is not downloaded yet. */
export const FileIcon = (props: Props) => {
  const { name, color, boxColor, size } = getLook(useAppTheme(), props);
  return (
    <View style={[styles.box, { backgroundColor: boxColor }]}>
      <View style={props.downloadStatus === DownloadStatus.DOWLOADING && styles.turning}>
        <Icon name={name} size={size} color={color} />
      </View>
    </View>
  );
};

/**
 * A full turn ends where it began, and the linear timing keeps the speed even, so the endless loop
 * shows no jump between rounds. One round takes two seconds.
 */
const styles = StyleSheet.create({
  box: { width: 40, height: 40, alignItems: "center", justifyContent: "center", borderRadius: 4 },
  turning: motion({
    animationKeyframes: {
      "0%": { transform: [{ rotate: "0deg" }] },
      "100%": { transform: [{ rotate: "360deg" }] },
    },
    animationDuration: "2000ms",
    animationTimingFunction: "linear",
    animationIterationCount: "infinite",
  }),
});
