import { GalleryPage, GallerySection } from '../GalleryPage'

export default function MediaGallery() {
  return (
    <GalleryPage>
      <GallerySection title="Раздел">{null}</GallerySection>
    </GalleryPage>
  )
}
