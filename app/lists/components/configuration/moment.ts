export * from "../../../items/components/listPlan/moment";
