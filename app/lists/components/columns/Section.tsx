import type { ReactNode } from "react";
import { Divider } from "../../../components";
import { NavigationCategory, SectionHeader } from "../../../components/SideColumn";
import { useHistory } from "../../../router";

export interface Category {
  readonly key: string;
  readonly title: string;
  readonly route: string;
}

export interface CategorySection {
  readonly header: string | null;
  readonly categories: readonly Category[];
}

/** One group of choices in a side column, under its heading. */
export const Section = ({
  header,
  categories,
  children,
}: CategorySection & { readonly children?: ReactNode }) => {
  const history = useHistory();
  return (
    <>
      <Divider />
      <SectionHeader text={header} />
      {categories.map((category) => (
        <NavigationCategory
          key={category.key}
          text={category.title}
          onPress={() => history.push(category.route)}
        />
      ))}
      {children}
    </>
  );
};
