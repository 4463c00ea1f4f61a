/*
 * Draws at most six links in a row and decides from their number and the screen how much of a name
 * they show.
 */
import { StyleSheet, View } from "react-native";
import { Orientation, useDimensions } from "../../components";
import { ExternalLink, type Link } from "./ExternalLink";

interface Props {
  readonly links: readonly (Link & { readonly id: string })[];
  readonly onPress: (uri: string, name: string) => void;
}

const MOST_LINKS = 6;

/** The more links there are, the less each one shows of its name. All look alike. */
export const ExternalLinksBar = ({ links, onPress }: Props) => {
  const { isSmallDevice, orientation } = useDimensions();
  const shown = links.slice(0, MOST_LINKS);
  const count = shown.length;
  // Above this number only icons remain. On a tablet in portrait three links are drawn in full,
  // four get an icon with a short name, and five only icons.
  const mostWithName = isSmallDevice ? 2 : orientation === Orientation.Portrait ? 4 : 5;
  return (
    <View style={styles.bar}>
      {shown.map((link) => (
        <ExternalLink
          key={link.id}
          {...link}
          onPressHandler={onPress}
          renderOutlined={count > mostWithName}
          renderOutlinedWithLeading={isSmallDevice || count > 3}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({ bar: { flexDirection: "row" } });
