/** What the map is drawn with. */
export const colours = {
  water: '#bcdfe9',
  land: '#e8efe2',
  ground: '#eef1ec',
  wood: '#d3e6ca',
  park: '#d6ead0',
  yard: '#e6eee1',
  house: '#e1e5e0',
  houseEdge: '#d3d9d3',
  street: '#ffffff',
  streetEdge: '#dfe5df',
  mainStreet: '#fbe3a6',
  mainStreetEdge: '#ecd08a',
  border: '#b9c2bd',
  name: '#4a5b66',
  quietName: '#7a8a92',
};
