const Pruning = () => null;

export default Pruning;
