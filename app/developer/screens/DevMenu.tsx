import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useDimensions } from "../../components";
import { AppBar } from "../../components/AppBar";
import { useLocation } from "../../router";
import { menuItems } from "../menu";
import { DevMenuContent } from "./DevMenuContent";
import { DevMenuNav } from "./DevMenuNav";

/** The list of tools, and beside it the open one. On a phone only one of both is shown. */
export const DevMenu = () => {
  const { pathname } = useLocation();
  const { isMobile } = useDimensions();
  const [isChoosing, setIsChoosing] = useState(false);
  return (
    <>
      <AppBar title="Developer Tools">
        {isMobile && (
          <IconButton
            iconName={isChoosing ? "close" : "view-list-outline"}
            accessibilityLabel={isChoosing ? "Back to the tool" : "All tools"}
            onPress={() => setIsChoosing(!isChoosing)}
          />
        )}
      </AppBar>
      <View style={styles.row}>
        {(!isMobile || isChoosing) && (
          <DevMenuNav items={menuItems} currentPath={pathname} onChosen={() => setIsChoosing(false)} />
        )}
        {/* Only hidden, so that the work of a tool goes on while somebody looks at the list. */}
        <View style={[styles.content, isMobile && isChoosing && styles.hidden]}>
          <DevMenuContent items={menuItems} />
        </View>
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row", minHeight: 0 },
  content: { flex: 1, minWidth: 0 },
  hidden: { display: "none" },
});
