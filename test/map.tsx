/**
 * Stands in for react-native-maps. Markers are found by their label, and `fakeMap` plays the user and the camera:
 *
 *   await fakeMap.panTo({ lat: 55.75, lng: 37.61 })
 *   await userEvent.press(screen.getByLabelText('Место: Парк'))
 *   expect(fakeMap.moves).toEqual([{ region, durationMs: 350 }])
 */
import { act, screen } from '@testing-library/react-native'
import { Component, type Ref, useImperativeHandle } from 'react'
import { type LayoutChangeEvent, Pressable, View } from 'react-native'
import type {
  Camera,
  LongPressEvent,
  MapCircleProps,
  MapMarkerProps,
  MapPolylineProps,
  MapViewProps,
  Region,
} from 'react-native-maps'

import type { Coordinates } from '@/lib/records'

const NOWHERE: Region = { latitude: 0, longitude: 0, latitudeDelta: 120, longitudeDelta: 120 }
const LAID_OUT = { nativeEvent: { layout: { x: 0, y: 0, width: 390, height: 844 } } } as LayoutChangeEvent

let moves: { region: Region; durationMs: number }[] = []
let redraws = 0
let loadsAtOnce = true

beforeEach(() => {
  moves = []
  redraws = 0
  loadsAtOnce = true
})

/** Like Android's map, it draws nothing before it is ready, and reports where it starts and each end of a move. */
export default class FakeMapView extends Component<MapViewProps> {
  state = { isReady: false }
  region = this.props.initialRegion ?? NOWHERE
  heading = 0

  componentDidMount() {
    this.props.onLayout?.(LAID_OUT)
    if (loadsAtOnce) this.load()
  }

  load() {
    this.setState({ isReady: true })
    this.props.onMapReady?.()
    this.rest(this.region, this.heading)
  }

  rest(region: Region, heading: number, isGesture = false) {
    Object.assign(this, { region, heading })
    this.props.onRegionChangeComplete?.(region, { isGesture })
  }

  animateToRegion(region: Region, durationMs: number) {
    moves.push({ region, durationMs })
    void Promise.resolve().then(() => this.rest(region, 0))
  }

  animateCamera({ heading = this.heading }: Partial<Camera>) {
    void Promise.resolve().then(() => this.rest(this.region, heading))
  }

  getCamera = async () => ({ heading: this.heading })

  render() {
    return <View testID="map">{this.state.isReady && this.props.children}</View>
  }
}

/** The element keeps the marker's `coordinate`, `opacity`, `zIndex` and `tracksViewChanges` among its props. */
export function Marker({ ref, onPress, ...marker }: MapMarkerProps & { ref?: Ref<{ redraw: () => void }> }) {
  useImperativeHandle(ref, () => ({ redraw: () => void (redraws += 1) }))
  return <Pressable {...(marker as object)} testID="map-marker" onPress={onPress as () => void} />
}
export const Circle = (circle: MapCircleProps) => <View {...(circle as object)} testID="map-circle" />
export const Polyline = (line: MapPolylineProps) => <View {...(line as object)} testID="map-line" />

/** The map of the topmost screen. */
const shown = (): FakeMapView => screen.UNSAFE_getAllByType(FakeMapView).at(-1)!.instance

export const fakeMap = {
  /** What the app gave the map: `initialRegion`, `showsUserLocation`, `scrollEnabled`… */
  get props(): MapViewProps {
    return shown().props
  },
  /** Every move that reached a map in this test. */
  get moves() {
    return moves
  },
  /** How often markers in this test were told to make their image anew. */
  get redraws() {
    return redraws
  },
  /** Maps stay unready until `load`. */
  loadSlowly: (): void => void (loadsAtOnce = false),
  load: () => act(async () => shown().load()),
  /** The user leaves the camera there; what is not named stays. */
  settle: (region: Partial<Region>, heading?: number) =>
    act(async () => shown().rest({ ...shown().region, ...region }, heading ?? shown().heading, true)),
  panTo: ({ lat, lng }: Coordinates): Promise<void> => fakeMap.settle({ latitude: lat, longitude: lng }),
  longPress: ({ lat, lng }: Coordinates) =>
    act(async () =>
      shown().props.onLongPress?.({ nativeEvent: { coordinate: { latitude: lat, longitude: lng } } } as LongPressEvent),
    ),
}
