import { GalleryPage, GallerySection } from '../GalleryPage'

export default function ControlsGallery() {
  return (
    <GalleryPage>
      <GallerySection title="Кнопки">{null}</GallerySection>
    </GalleryPage>
  )
}
