import { StyleSheet, View } from 'react-native';

const COLORS = ['#F1B334', '#27B772', '#5873FF', '#FF6694', '#63BEFF'];

/** Steps that share no factor with their range scatter the pieces evenly. */
const PIECES = Array.from({ length: 28 }, (_, index) => ({
  left: `${(index * 37) % 97}%` as const,
  top: `${(index * index * 13 + index * 29) % 83}%` as const,
  height: index % 3 === 0 ? 6 : 12,
  backgroundColor: COLORS[index % COLORS.length],
  transform: [{ rotate: `${index * 47}deg` }],
}));

/** Covers the top half of its parent. */
export function Confetti() {
  return (
    <View style={STYLES.area}>
      {PIECES.map((piece) => (
        <View key={piece.left} style={[STYLES.piece, piece]} />
      ))}
    </View>
  );
}

const STYLES = StyleSheet.create({
  area: { position: 'absolute', left: 0, right: 0, top: 0, height: '50%', pointerEvents: 'none' },
  piece: { position: 'absolute', width: 6, borderRadius: 3 },
});
