const PrintersContainer = () => null;

export default PrintersContainer;
